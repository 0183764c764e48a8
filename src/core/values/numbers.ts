import { isNumber, isString } from './kinds';

/** The value as a number when it is one or reads as one, else the default. */
export function num<T>(value: unknown, otherwise: T): number | T {
  const number = isString(value) && value.trim() ? Number(value) : value;
  return isNumber(number) ? number : otherwise;
}
