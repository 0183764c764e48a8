import path from 'node:path';

/** Both this file and the built server lie one folder below the project's own. */
export const projectPath = (...names: string[]) =>
  path.resolve(import.meta.dirname, '..', ...names);
