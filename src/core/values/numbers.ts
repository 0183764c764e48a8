import { isNumber, isString } from './kinds';

/** Returns the value as a number if it is one or contains one, and otherwise the default. */
export function num<T>(value: unknown, otherwise: T): number | T {
  const number = isString(value) && value.trim() ? Number(value) : value;
  return isNumber(number) ? number : otherwise;
}
