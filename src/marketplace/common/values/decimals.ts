import Big from 'big.js';
import { isPlainAmount } from '#core/numbers/amountFormatter';

export const withoutCommas = (value: unknown): string =>
  String(value ?? '')
    .replaceAll(',', '')
    .trim();

/** Reads an amount from a record or a form. It may have commas, and anything that is no number counts as 0. */
export function decimalOf(value: unknown): Big {
  const text = withoutCommas(value);
  return new Big(isPlainAmount(text) ? text : 0);
}

/** Writes an amount with two decimals, rounded half up. */
export const amountText = (value: unknown): string => decimalOf(value).toFixed(2);
