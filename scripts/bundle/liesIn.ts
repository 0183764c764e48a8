import path from 'node:path';

/** Returns whether a file, given by its full path, lies in a folder or below it. */
export const liesIn = (folder: string, file: string): boolean =>
  path.normalize(file).startsWith(path.resolve(folder) + path.sep);
