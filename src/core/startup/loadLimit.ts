/**
 * A file or a start-up script counts as failed if it has not arrived after this many milliseconds.
 */
export const loadLimit = 60_000;

/** Settles like the load, or rejects after the limit. */
export function withinLoadLimit<T>(load: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('No answer came in time.')), loadLimit);
    load.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
