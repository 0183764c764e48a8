import { mkdirSync, renameSync, rmSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';

/** Moves the source maps out of the package. They keep their paths, and are used for reading stack traces. */
export function sourceMapsIn(folder: string): Plugin {
  return {
    name: 'source-maps',
    writeBundle({ dir = '' }, bundle) {
      rmSync(folder, { recursive: true, force: true });
      for (const file of Object.keys(bundle).filter((name) => name.endsWith('.map'))) {
        mkdirSync(path.dirname(path.join(folder, file)), { recursive: true });
        renameSync(path.join(dir, file), path.join(folder, file));
      }
    },
  };
}
