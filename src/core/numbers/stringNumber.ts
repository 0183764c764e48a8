import { needs } from '../needs';
import { vq } from '../root';
import { isString } from '../values/kinds';
import { compareDecimals, subtractDecimals, withoutLeadingZeros } from './decimals';
import {
  addDigits,
  alignFractions,
  alignWhole,
  borrow,
  subtractDigits,
  toNumArray,
} from './digits';
import { type GroupingStyle, groupParts, indianStyle, usStyle } from './grouping';
import { fittingLength, textWidth } from './textWidth';

declare global {
  interface VqUtil {
    numutil: typeof numutil;
    stringnumber: typeof stringnumber;
  }
}

type Formatter = (value: string, decimals?: number | string) => string;

const formatter =
  (style: GroupingStyle): Formatter =>
  (value, decimals) =>
    groupParts(value, decimals, style).join('.');

const europeanFormatter = formatter(usStyle);
const indianFormatter = formatter(indianStyle);

/**
 * Callers look up a formatter by the user's amount format. That is a free pattern, so a proxy has a
 * formatter for every key.
 */
const formatterFactory = new Proxy<Record<string, Formatter>>(
  {},
  {
    get: (_, format) => {
      if (!isString(format)) return undefined;
      const { leadingGroupSize } = needs.preferences.getAmountFormatJson() ?? {};
      return Number(leadingGroupSize) === 2 ? indianFormatter : europeanFormatter;
    },
  },
);

const ellipsis = '...';
const shorten = (text: string, length: number) => text.slice(0, Math.max(0, length - 3)) + ellipsis;

/** Creates the object that calculates with decimal texts, and fits texts into a width. */
export function numutil() {
  return {
    COMMA_DELIMITER: ',',
    PERIOD: '.',
    ZERO_NUMERAL: '0',
    ONE_NUMERAL: '1',
    UNARY_MINUS: '-',
    ELLIPSIS_NOTATION: ellipsis,
    EMPTY_STRING: '',
    compare2Num: compareDecimals,
    sub: subtractDecimals,
    basicFormatter: withoutLeadingZeros,
    makeOfSameLength: alignWhole,
    makeDecimalOfSameLength: alignFractions,
    normalizeFraction: alignFractions,
    _sub: subtractDigits,
    _borrow: borrow,
    _add: addDigits,
    toNumArray,
    europeanFormatter,
    indianFormatter,
    formatterFactory,
    getNeededWidthNoEl: (text: string, metadata?: { css?: string }) =>
      textWidth(text, { css: metadata?.css }),
    /**
     * Callers use this only for texts that are too wide. It shortens any text, even one that would
     * fit.
     */
    getStringForWidth: (text: string, width: number, metadata?: { css?: string }) =>
      shorten(text, fittingLength(text, width, text.length - 1, { css: metadata?.css })),
    getStringForWidthEl(text: string, width: number, element?: Element) {
      const length = fittingLength(text, width, text.length, { element });
      return length === text.length ? text : shorten(text, length);
    },
  };
}

let instance: ReturnType<typeof numutil> | undefined;

export const stringnumber = {
  getInstance() {
    instance ??= numutil();
    return instance;
  },
};

vq.util.numutil = numutil;
vq.util.stringnumber = stringnumber;
