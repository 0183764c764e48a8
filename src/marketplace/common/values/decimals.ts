import Big from 'big.js';

/** Reads an amount as servers and people write it, with commas. Whatever is no number counts as 0. */
export function decimalOf(value: unknown): Big {
  try {
    return new Big(
      String(value ?? '')
        .replaceAll(',', '')
        .trim(),
    );
  } catch {
    return new Big(0);
  }
}

/** Writes an amount with two decimals, rounded half up. */
export const amountText = (value: unknown): string => decimalOf(value).toFixed(2);
