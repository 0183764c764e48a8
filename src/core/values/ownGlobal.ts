/**
 * Returns a global that may be missing. The browser makes a global of each id in a text, and of the names of its
 * pictures, but these are no members of the window itself.
 */
export function ownGlobal<Name extends keyof typeof globalThis>(
  name: Name,
): (typeof globalThis)[Name] | undefined;
export function ownGlobal(name: string): unknown;
export function ownGlobal(name: string): unknown {
  return Object.hasOwn(globalThis, name) ? Reflect.get(globalThis, name) : undefined;
}
