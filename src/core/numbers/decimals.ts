import { alignFractions, alignWhole, subtractDigits, toNumArray } from './digits';

/**
 * Amounts are texts of digits with at most one decimal point, so that they stay exact at any
 * length.
 */

const withFraction = (value: string) => (value.includes('.') ? value : `${value}.00000`);

export function splitDecimal(value: string): [whole: string, fraction: string] {
  const text = withFraction(value);
  const point = text.indexOf('.');
  return [text.slice(0, point), text.slice(point + 1)];
}

export const withoutLeadingZeros = (value: string): string =>
  withFraction(value).replace(/^0+(?=[^.])/, '');

function align(a: string, b: string) {
  const [wholeA, fractionA] = splitDecimal(a);
  const [wholeB, fractionB] = splitDecimal(b);
  return { whole: alignWhole(wholeA, wholeB), fraction: alignFractions(fractionA, fractionB) };
}

function compareDigits([a, b]: [string, string]): number {
  if (!toNumArray(a) || !toNumArray(b)) return Number.NaN;
  if (a === b) return 0;
  return a < b ? -1 : 1;
}

/**
 * Returns -1, 0 or 1, or NaN for invalid values. The fractions are compared only if the whole parts
 * are equal.
 */
export function compareDecimals(a: string, b: string): number {
  const { whole, fraction } = align(a, b);
  const order = compareDigits(whole);
  return order === 0 ? compareDigits(fraction) : order;
}

/** Returns NaN if a value is not a number. The values must have no sign. */
export function subtractDecimals(a: string, b: string): string | number {
  if (Number.isNaN(Number(a)) || Number.isNaN(Number(b))) return Number.NaN;
  const isNegative = compareDecimals(a, b) === -1;
  const { whole, fraction } = isNegative ? align(b, a) : align(a, b);
  const digits = subtractDigits(whole[0] + fraction[0], whole[1] + fraction[1]);
  const point = whole[0].length;
  const difference = withoutLeadingZeros(`${digits.slice(0, point)}.${digits.slice(point)}`);
  return isNegative ? `-${difference}` : difference;
}
