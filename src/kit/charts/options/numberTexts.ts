import { type GroupingStyle, groupAmount } from '#core/numbers/grouping';
import type { Attributes } from './attributes';

export interface NumberTexts {
  value(value: number): string;
  /** Writes a mark of an axis, with only the decimals that it needs. */
  mark(value: number): string;
}

const mostDecimals = 10;

function groupingOf({ text }: Attributes): GroupingStyle {
  const sizes = text('thousandSeparatorPosition')
    .split(',')
    .map(Number)
    .filter((size) => size >= 1);
  const decimalSeparator = text('decimalSeparator') || '.';
  return {
    decimalSeparator,
    groupSeparator: text('thousandSeparator') || (decimalSeparator === ',' ? '.' : ','),
    leadingGroupSize: sizes[0] ?? 3,
    groupSize: sizes.at(-1) ?? 3,
  };
}

/** Each step of the scale divides the result of the step before it. */
function scaled(value: number, { text }: Attributes): [value: number, unit: string] {
  const units = text('numberScaleUnit').split(',');
  let result: [number, string] = [value, ''];
  let divisor = 1;
  for (const [index, step] of text('numberScaleValue').split(',').map(Number).entries()) {
    const unit = units[index];
    divisor *= step;
    if (!unit || !(step > 1) || Math.abs(value) < divisor) break;
    result = [value / divisor, unit];
  }
  return result;
}

/** The second axis measures something else than the first, so it has no prefix and no suffix. */
export function numberTexts(attributes: Attributes, isSecondAxis = false): NumberTexts {
  const { text, flag, number } = attributes;
  const style = groupingOf(attributes);
  const isScaled = flag(isSecondAxis ? 'sFormatNumberScale' : 'formatNumberScale');
  const [prefix, suffix] = isSecondAxis ? ['', ''] : [text('numberPrefix'), text('numberSuffix')];

  function writer(decimals: number, keepsZeros: boolean) {
    // This rounds 1.005 up, which `toFixed` does not.
    const rounding = new Intl.NumberFormat('en-US', {
      useGrouping: false,
      maximumFractionDigits: decimals,
    });
    return (given: number) => {
      const [value, unit] = isScaled ? scaled(given, attributes) : [given, ''];
      const rounded = rounding.format(value).replace(/^-0$/, '0');
      const shown = keepsZeros ? decimals : (rounded.split('.')[1]?.length ?? 0);
      return prefix + groupAmount(rounded, shown, style) + unit + suffix;
    };
  }

  const decimals = Math.min(Math.floor(number('decimals') ?? 2), mostDecimals);
  return { value: writer(decimals, flag('forceDecimals')), mark: writer(mostDecimals, false) };
}
