/** In per cent. In a smaller bar the label would not fit. */
const LEAST_SHARE = 20;

/** Returns the value's share of the total in whole per cent, but never less than 20. */
export function calculate(total: unknown, value: unknown): number {
  const share = Math.round((Number(value) * 100) / Number(total));
  return Number.isFinite(share) ? Math.max(share, LEAST_SHARE) : LEAST_SHARE;
}

/** A callback for `reduce`. */
export const getSum = (sum: number, value: number): number => sum + value;

Object.assign(globalThis, { calculate, getSum });
