import path from 'node:path';

/** Returns a path in the project. This file and the built server are both one folder below the root. */
export const projectPath = (...names: string[]) =>
  path.resolve(import.meta.dirname, '..', ...names);
