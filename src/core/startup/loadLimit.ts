/**
 * A file or a start-up script counts as failed if it has not arrived after this many milliseconds.
 */
export const loadLimit = 60_000;

export class NoAnswer extends Error {
  constructor() {
    super('No answer came in time.');
  }
}

/** Settles like the load, or rejects after the limit. */
export function withinLoadLimit<T>(load: Promise<T>, limit = loadLimit): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new NoAnswer()), limit);
    load.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
