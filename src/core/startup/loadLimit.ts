/** A file or a start-up script that has not come after so many milliseconds has failed. */
export const loadLimit = 60_000;

/** Settles like the load, or rejects at the limit. */
export function withinLoadLimit<T>(load: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('No answer came in time.')), loadLimit);
    load.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
