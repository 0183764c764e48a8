import { isArray, isDate, isFunction, isObject } from './kinds';

type Members = Record<string, unknown>;

export function apply<T extends object, S extends object>(target: T, source?: S): T & S {
  for (const name in source) (target as Members)[name] = source[name];
  return target as T & S;
}

export function applyIf<T extends object, S extends object>(target: T, source?: S): T & S {
  for (const name in source) if (!(name in target)) (target as Members)[name] = source[name];
  return target as T & S;
}

/**
 * Returns a deep copy of lists and records; functions, elements and the like are shared. An
 * object's own `clone` is respected.
 */
export function clone<T>(value: T): T {
  if (isArray(value)) return value.map((one) => clone(one)) as T;
  if (isDate(value)) return new Date(value) as T;
  if (!isObject(value)) return value;
  if (isFunction(value.clone)) return value.clone() as T;
  // A map without a prototype stays one: its keys come from the server.
  const copy: Members = Object.getPrototypeOf(value) ? {} : Object.create(null);
  for (const name of Object.keys(value)) copy[name] = clone(value[name]);
  return copy as T;
}
