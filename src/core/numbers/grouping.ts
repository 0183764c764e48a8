import { splitDecimal, withoutLeadingZeros } from './decimals';
import { digitsOf } from './digits';

export interface GroupingStyle {
  groupSeparator: string;
  decimalSeparator: string;
  /** The number of digits in the rightmost group. */
  groupSize: number;
  /** The number of digits in all other groups. */
  leadingGroupSize: number;
}

export const usStyle: GroupingStyle = {
  groupSeparator: ',',
  decimalSeparator: '.',
  groupSize: 3,
  leadingGroupSize: 3,
};
export const euroStyle = { ...usStyle, groupSeparator: '.', decimalSeparator: ',' };
export const indianStyle = { ...usStyle, leadingGroupSize: 2 };

export const defaultDecimals = 2;

function groupWhole(whole: string, style: GroupingStyle): string {
  const groups: string[] = [];
  let end = digitsOf(whole).length;
  for (let size = style.groupSize; end > 0; size = style.leadingGroupSize) {
    groups.unshift(whole.slice(Math.max(0, end - size), end));
    end -= size;
  }
  return groups.join(style.groupSeparator);
}

/**
 * Returns the grouped whole part of an unsigned value, and its fraction, which is cut or filled to
 * the number of decimals.
 */
export function groupParts(
  value: string,
  decimals: unknown,
  style: GroupingStyle,
): [whole: string, fraction: string] {
  const [whole, fraction] = splitDecimal(withoutLeadingZeros(value));
  const length = /^\d+$/.test(String(decimals)) ? Number(decimals) : defaultDecimals;
  return [groupWhole(whole, style), fraction.slice(0, length).padEnd(length, '0')];
}

/** Returns the grouped value with its sign. Without decimals, it has no decimal separator. */
export function groupAmount(value: string, decimals: unknown, style: GroupingStyle): string {
  const sign = value.startsWith('-') ? '-' : '';
  const [whole, fraction] = groupParts(value.slice(sign.length), decimals, style);
  return sign + whole + (fraction && style.decimalSeparator + fraction);
}
