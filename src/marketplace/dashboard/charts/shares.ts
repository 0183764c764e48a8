/** A smaller share would leave its bar no room for a label. */
const LEAST_SHARE = 20;

/** Returns the value's share of the total in whole per cent, but never less than 20. */
export function calculate(total: unknown, value: unknown): number {
  const share = Math.round((Number(value) * 100) / Number(total));
  return Number.isFinite(share) ? Math.max(share, LEAST_SHARE) : LEAST_SHARE;
}

/** Serves as the callback of `reduce`. */
export const getSum = (sum: number, value: number): number => sum + value;

Object.assign(globalThis, { calculate, getSum });
