import { readFileSync } from 'node:fs';

/** The names on which the scripts of a server can rely, on the pages of a binding. */
export const scriptNames = (binding: string): string[] =>
  ['all', binding].flatMap((list) =>
    readFileSync(`docs/names/${list}.txt`, 'utf8').split('\n').filter(Boolean),
  );

/** Runs in the page, and returns the names that it lacks. */
export function findMissingNames(names: string[]): string[] {
  const has = (owner: unknown, name: string): boolean => owner instanceof Object && name in owner;
  /** Some members of a class exist only once an object is made. */
  const hasMember = (owner: unknown, name: string): boolean =>
    has(owner, name) ||
    (typeof owner === 'function' &&
      (has(owner.prototype, name) || has(Reflect.construct(owner, [{}]), name)));
  return names.filter((fullName) => {
    const path = fullName.split('.');
    const name = path.pop() ?? '';
    const owner = path.reduce<unknown>((holder, step) => {
      const member = Reflect.get(Object(holder), step.replace('()', ''));
      return step.endsWith('()') ? member?.call(holder) : member;
    }, globalThis);
    return !hasMember(owner, name);
  });
}
