import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { AppFolders } from '../../vite.config';

const imported = /(?:from|import)\s*\(?["'`](\.[^"'`$]+\.js)["'`]/g;

/** Returns the path from which the app's pages load a script of the build, whose own address only leads there. */
export function ownPath(address: string): string {
  const [, way = ''] = /"(.+)"/.exec(readFileSync(`www/${address}`, 'utf8')) ?? [];
  return path.posix.join('/', path.posix.dirname(address), way);
}

/** Reads the output of a build. Files are named by their paths in the package. */
export function builtFiles({ outDir, sourceMaps }: AppFolders) {
  const scriptsIn = (folder: string) =>
    readdirSync(path.join(outDir, folder))
      .filter((file) => file.endsWith('.js'))
      .map((file) => `${folder}/${file}`);

  /** Returns a file with everything that it imports, at once or on demand. */
  function reachedFrom(file: string): string[] {
    const files = new Set([file]);
    for (const one of files) {
      for (const [, name = ''] of readFileSync(path.join(outDir, one), 'utf8').matchAll(imported)) {
        files.add(path.posix.join(path.posix.dirname(one), name));
      }
    }
    return [...files];
  }

  function sourcesIn(file: string): string[] {
    const map = path.join(sourceMaps, `${file}.map`);
    // A file that only imports others has no map.
    if (!existsSync(map)) return [];
    const { sources } = JSON.parse(readFileSync(map, 'utf8')) as { sources: string[] };
    return sources.map((source) =>
      path.relative('.', path.resolve(outDir, path.dirname(file), source)),
    );
  }

  return {
    pages: scriptsIn('js'),
    modules: scriptsIn('fulfilment/module'),
    reachedFrom,
    /** Returns the source files, by their paths in the project. */
    sourcesOf: (files: string[]) => files.flatMap(sourcesIn),
  };
}
