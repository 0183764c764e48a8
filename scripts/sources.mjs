import { posix as path } from 'node:path';
import { parseSync } from 'vite';

/** Returns a map from path to syntax tree, for pairs of path and text. */
export const parseSources = (texts) =>
  new Map(texts.map(([file, text]) => [file, parseSync(file, text).program]));

/** Returns the path that an import leads to, or nothing for a library. */
export function resolveImport(file, specifier, sources) {
  if (!/^[.#]/.test(specifier)) return undefined;
  const base = specifier.startsWith('#')
    ? path.join(/^#(server|test)\//.test(specifier) ? '' : 'src', specifier.slice(1))
    : path.join(path.dirname(file), specifier);
  return [`${base}.ts`, `${base}/index.ts`].find((one) => sources.has(one)) ?? base;
}
