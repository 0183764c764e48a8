import { createHash } from 'node:crypto';

/** The bundler's hashes have this form, too. */
export const hashOf = (text: string): string =>
  createHash('sha256').update(text).digest('base64url').slice(0, 8);

const withoutHash = (name: string) => name.slice(0, -8);

/** A script's name ends in its hash. Others name it with the ending ".js", or without it. */
const possibleName = /[\w-]{10,}/g;

/**
 * Returns a function that gives all scripts new names, wherever a text names them. The hash of a script changes with its
 * text, and with that of all scripts that this one names, at once or through others. The bundler's own hashes don't tell
 * which styles a script carries.
 */
export function renaming(scripts: Map<string, string>): (text: string) => string {
  const named = new Map<string, Set<string>>();
  const hashes = new Map<string, string>();
  for (const [name, text] of scripts) {
    const found = new Set<string>();
    const withoutHashes = text.replace(possibleName, (one) => {
      if (!scripts.has(one)) return one;
      found.add(one);
      return withoutHash(one);
    });
    named.set(name, found);
    hashes.set(name, hashOf(withoutHashes));
  }
  const newName = (name: string) => {
    const reached = new Set([name]);
    for (const one of reached) for (const next of named.get(one) ?? []) reached.add(next);
    const [own, ...others] = [...reached].map((one) => withoutHash(one) + hashes.get(one));
    return withoutHash(name) + hashOf([own, ...others.sort()].join());
  };
  const names = new Map([...scripts.keys()].map((name) => [name, newName(name)]));
  return (text) => text.replace(possibleName, (one) => names.get(one) ?? one);
}
