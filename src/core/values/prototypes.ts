import { format } from './format';
import { type Group, groupBy } from './lists';

declare global {
  interface Array<T> {
    contains(value: unknown): boolean;
    getIndexOf(value: unknown): number;
    /** Removes `count` entries, one by default, and returns them. */
    removeAt(position: number, count?: number): T[];
    groupBy(member: string): Group<T>[];
  }
  interface StringConstructor {
    format: typeof format;
  }
}

/**
 * Screens expect these operations on every array and on `String`. Our own code uses the built-in
 * ones.
 */
const listOperations = {
  contains(this: unknown[], value: unknown) {
    return this.indexOf(value) >= 0;
  },
  getIndexOf(this: unknown[], value: unknown) {
    return this.indexOf(value);
  },
  removeAt(this: unknown[], position: number, count = 1) {
    return this.splice(position, count);
  },
  groupBy(this: object[], member: string) {
    return groupBy(this, member);
  },
};

// The operations must not appear in loops over the members of a list.
for (const [name, value] of Object.entries(listOperations)) {
  Object.defineProperty(Array.prototype, name, { value, configurable: true, writable: true });
}

// If a binding has registered its own, that stays.
String.format ??= format;
