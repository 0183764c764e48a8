import { vq } from '../root';
import { withoutLeadingZeros } from './decimals';
import { toNumArray } from './digits';
import { euroStyle, type GroupingStyle, groupAmount, indianStyle, usStyle } from './grouping';

declare global {
  interface VqUtil {
    stringnumformatter: typeof stringnumformatter;
  }
}

const formatter =
  (style: GroupingStyle) =>
  (value: string, decimals?: number | string): string =>
    groupAmount(value, decimals, style);

/** Creates a formatter that writes signed amounts in fixed styles. */
export function stringnumformatter() {
  return {
    COMMA_DELIMITER: ',',
    PERIOD: '.',
    ZERO_NUMERAL: '0',
    basicFormatter: withoutLeadingZeros,
    toNumArray,
    usFormatter: formatter(usStyle),
    euroFormatter: formatter(euroStyle),
    indianFormatter: formatter(indianStyle),
  };
}

vq.util.stringnumformatter = stringnumformatter;
