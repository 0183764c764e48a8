/**
 * These functions calculate with whole numbers of any length, as lists of digits. The most
 * significant digit comes first.
 */

/** Returns null if the text contains anything but digits. */
export const toNumArray = (text: string): number[] | null =>
  /^\d*$/.test(text) ? Array.from(text, Number) : null;

export function digitsOf(text: string): number[] {
  const digits = toNumArray(text);
  if (!digits) throw new RangeError(`Not a plain number: ${text}`);
  return digits;
}

export const alignWhole = (a: string, b: string): [string, string] => [
  a.padStart(b.length, '0'),
  b.padStart(a.length, '0'),
];

export const alignFractions = (a: string, b: string): [string, string] => [
  a.padEnd(b.length, '0'),
  b.padEnd(a.length, '0'),
];

/** Both texts must have the same length, and the first must not be the smaller number. */
export function subtractDigits(a: string, b: string): string {
  const digits = digitsOf(a);
  const subtrahend = digitsOf(b);
  for (let position = digits.length - 1; position >= 0; position -= 1) {
    const taken = subtrahend[position] ?? 0;
    const left = (digits[position] ?? 0) - taken;
    digits[position] = left < 0 && position > 0 ? borrow(digits, position, taken)[1] : left;
  }
  return digits.join('');
}

/**
 * Borrows from the nearest digit to the left that is not 0. The search begins `steps` digits to the
 * left.
 */
export function borrow(
  digits: number[],
  position: number,
  taken: number,
  steps = 1,
): [digits: number[], result: number] {
  const lender = position - steps;
  const lent = digits[lender] ?? 0;
  digits[lender] = lent === 0 ? 9 : lent - 1;
  if (lent === 0 && lender > 0) return borrow(digits, position, taken, steps + 1);
  return [digits, (digits[position] ?? 0) + 10 - taken];
}

/** Both lists must have the same length. */
export function addDigits(a: number[], b: number[]): number[] {
  const sum: number[] = [];
  let carry = 0;
  for (let position = a.length - 1; position >= 0; position -= 1) {
    const total = (a[position] ?? 0) + (b[position] ?? 0) + carry;
    carry = total >= 10 ? 1 : 0;
    sum.unshift(total % 10);
  }
  return carry ? [carry, ...sum] : sum;
}
