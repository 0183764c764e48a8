import { isNumber, isString } from '#core/values/kinds';

const decimal = /^\s*[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?\s*$/i;

/** Reads a number, or the text of one. Anything else gives null, where `Number` might give 0. */
export function readNumber(given: unknown): number | null {
  const value = isString(given) && decimal.test(given) ? Number(given) : given;
  return isNumber(value) ? value : null;
}
