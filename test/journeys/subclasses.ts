type Constructor = new (...given: unknown[]) => object;

/**
 * Runs in the page. Extends every public class as the scripts of a server do, and names the subclasses whose objects
 * differ from an object of the class itself.
 */
export function findFaultySubclasses(): { count: number; faults: string[] } {
  const isClass = (value: unknown): value is Constructor =>
    typeof value === 'function' &&
    (String(value).startsWith('class') ||
      Object.getOwnPropertyNames(value.prototype ?? {}).length > 1);
  const classes = new Map<Constructor, string>();
  const visited = new Set<unknown>();
  const visit = (value: unknown, name: string): void => {
    const isTable =
      value instanceof Object && [Object.prototype, null].includes(Object.getPrototypeOf(value));
    if (visited.has(value) || !(isTable || isClass(value))) return;
    visited.add(value);
    if (isClass(value)) classes.set(value, name);
    const members = Object.entries(Object.getOwnPropertyDescriptors(value));
    for (const [key, member] of members) {
      if (key !== 'prototype') visit(member.value, `${name}.${key}`);
    }
  };
  visit(vq, 'vq');

  /** The members of a new object, or why its class has refused these values. */
  const outcome = (Made: Constructor, given: unknown[]): string => {
    try {
      return Object.getOwnPropertyNames(new Made(...given))
        .sort()
        .join();
    } catch (error) {
      return String(error);
    }
  };
  const faults: string[] = [];
  for (const [Public, name] of classes) {
    const Own = Class(Public, {
      constructor(...given: unknown[]) {
        Own.$super.apply(this, given);
      },
    });
    const subclasses = {
      Class: Own,
      'Class twice': Class(Own, {}),
      extends: class extends Public {},
    };
    const configs = [() => [{}], () => [document.createElement('div')]];
    for (const config of configs) {
      const expected = outcome(Public, config());
      for (const [way, Subclass] of Object.entries(subclasses)) {
        const found = outcome(Subclass, config());
        if (found !== expected) faults.push(`${way} of ${name}: ${found} in place of ${expected}`);
      }
    }
  }
  return { count: classes.size, faults };
}
