/** These functions test the kind of a value. Each accepts `undefined` too. */

export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);
export const isString = (value: unknown): value is string => typeof value === 'string';
export const isNumber = (value: unknown): value is number => Number.isFinite(value);
export const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';
export const isDate = (value: unknown): value is Date => value instanceof Date;
export const isDefined = (value: unknown): boolean => value !== undefined;

export const isFunction = (value: unknown): value is (...given: never[]) => unknown =>
  typeof value === 'function';

/**
 * True for plain objects and instances, but not for arrays, dates, elements or other built-in
 * objects.
 */
export const isObject = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';

export const isValidDOMObject = (value: unknown): value is Element =>
  typeof Element === 'function' && value instanceof Element;

/**
 * Callers use this test to recognise a missing handler, so a record without members counts as
 * empty. An instance of a class does not, although a loop finds no operations on it.
 */
export function isEmpty(value: unknown): value is undefined | null | '' {
  if (value === undefined || value === null || value === '') return true;
  if (isArray(value)) return value.length === 0;
  if (!isObject(value)) return false;
  for (const _ in value) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === null || Object.getPrototypeOf(prototype) === null;
}
