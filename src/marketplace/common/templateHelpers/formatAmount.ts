/** Crore, lakh and thousand. Each unit serves for the amounts from its value on. */
const units = [
  [10_000_000, 'Cr'],
  [100_000, 'L'],
  [1000, 'K'],
] as const;

/** Shortens an amount, as in "2.5Cr". What is not a number counts as 0. */
export function amtFormatter(value: unknown): string {
  const amount = Number(value) || 0;
  const [size, unit] = units.find(([size]) => amount > size) ?? [];
  return size ? `${(amount / size).toFixed(1)}${unit}` : String(amount);
}

Object.assign(globalThis, { amtFormatter });
