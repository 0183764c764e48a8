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
 * Returns a deep copy of lists and records. Functions, elements and the like are shared. If an
 * object has its own `clone`, that is used.
 */
export function clone<T>(value: T): T {
  if (isArray(value)) return value.map((one) => clone(one)) as T;
  if (isDate(value)) return new Date(value) as T;
  if (!isObject(value)) return value;
  if (isFunction(value.clone)) return value.clone() as T;
  // If a map has no prototype, neither has its copy, because its keys come from the server.
  const copy: Members = Object.getPrototypeOf(value) ? {} : Object.create(null);
  for (const name of Object.keys(value)) copy[name] = clone(value[name]);
  return copy as T;
}

/**
 * Drops the members that are null, at any depth, since servers write null for what is not set. A default in
 * the reader's code serves a missing member only. Lists keep their length. The value itself may be changed.
 */
export function withoutNulls<T>(value: T): T {
  if (isArray(value)) {
    for (const [index, one] of value.entries()) value[index] = withoutNulls(one);
    return value;
  }
  if (!isObject(value)) return value;
  const members: Members = value;
  const names = Object.keys(members);
  const kept = names.filter((name) => members[name] !== null);
  for (const name of kept) members[name] = withoutNulls(members[name]);
  if (kept.length === names.length) return value;
  return Object.fromEntries(kept.map((name) => [name, members[name]])) as T;
}
