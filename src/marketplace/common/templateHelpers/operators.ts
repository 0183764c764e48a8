type Operator = (one: number, other: number) => unknown;

/** A value may be a number in one record and a text in another. */
// biome-ignore lint/suspicious/noDoubleEquals: see above
export const areAlike = (one: unknown, other: unknown): boolean => one == other;

/** They also compare texts, as templates expect. */
export const comparisons = new Map<unknown, Operator>([
  ['==', areAlike],
  ['!=', (one, other) => !areAlike(one, other)],
  ['===', (one, other) => one === other],
  ['!==', (one, other) => one !== other],
  ['<', (one, other) => one < other],
  ['<=', (one, other) => one <= other],
  ['>', (one, other) => one > other],
  ['>=', (one, other) => one >= other],
  ['&&', (one, other) => one && other],
  ['||', (one, other) => one || other],
]);

export const calculations = new Map<unknown, Operator>([
  ['+', (one, other) => one + other],
  ['-', (one, other) => one - other],
  ['*', (one, other) => one * other],
  ['/', (one, other) => one / other],
  ['%', (one, other) => one % other],
]);

/** Two values that begin with whole numbers are compared only by these numbers. */
export function ifCond(left: unknown, operator: unknown, right: unknown): boolean {
  const [one, other] = [Number.parseInt(left as string, 10), Number.parseInt(right as string, 10)];
  const areNumbers = !Number.isNaN(one) && !Number.isNaN(other);
  const compare = comparisons.get(operator);
  return Boolean(areNumbers ? compare?.(one, other) : compare?.(left as number, right as number));
}
