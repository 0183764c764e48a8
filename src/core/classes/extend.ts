import { isArray, isFunction, isObject } from '../values/kinds';

type Members = Record<string, unknown>;

/** Each class has its own version of these members, so they are never copied. */
export const machinery = {
  constructor: true,
  construct: true,
  prototype: true,
  $super: true,
  $superp: true,
  $ready: true,
};

/**
 * Loops do not find the operations of TypeScript classes, so they are copied by name. Those of
 * parents come first.
 */
export function copyOperations(target: object, source: object | null, skipped: object): void {
  if (!source || source === Object.prototype) return;
  copyOperations(target, Object.getPrototypeOf(source), skipped);
  for (const [name, operation] of Object.entries(Object.getOwnPropertyDescriptors(source))) {
    if (!Object.hasOwn(skipped, name)) Object.defineProperty(target, name, operation);
  }
}

/** A class has a `name` and a `length` that cannot be assigned, so its members are defined. */
const define = (owner: object, name: string, value: unknown) =>
  Object.defineProperty(owner, name, {
    value,
    writable: true,
    enumerable: true,
    configurable: true,
  });

/**
 * Copies members. If the target is a class, its instances get them too. If several sources have a
 * member, the first one counts.
 */
export function extend(target: object | undefined, source: unknown, skipped: object = machinery) {
  if (!target) return;
  if (isArray(source)) {
    for (const one of [...source].reverse()) extend(target, one, skipped);
    return;
  }
  const prototype = isFunction(target) ? (target.prototype as Members | undefined) : undefined;
  if (isObject(source) || (prototype && source)) {
    const members = source as Members;
    for (const name in members) {
      if (Object.hasOwn(skipped, name)) continue;
      if (prototype) for (const owner of [target, prototype]) define(owner, name, members[name]);
      else (target as Members)[name] = members[name];
    }
  }
  if (prototype && isFunction(source)) copyOperations(prototype, source.prototype, skipped);
}
