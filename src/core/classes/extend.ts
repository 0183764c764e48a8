import { isArray, isFunction, isObject } from '../values/kinds';

type Members = Record<string, unknown>;

/** Each class has these members of its own, so none of them is ever copied. */
export const machinery = {
  constructor: true,
  construct: true,
  prototype: true,
  $super: true,
  $superp: true,
  $ready: true,
};

/** Operations of TypeScript classes are hidden from loops, so they are copied by name, parents first. */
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
 * Copies members and knows classes: what a class gets, its instances get too.
 * Of several sources, the first one that has a member wins.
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
