let request: Promise<void> = Promise.resolve();
let hasCome = false;
let waiting: (() => void)[] = [];

/**
 * Records that the app details have been requested. Call the returned function at the end of the
 * request, with false if it has brought no details.
 */
export function markAppDetailsRequested(): (isLoaded?: boolean) => void {
  let end = () => {};
  request = new Promise((resolve) => {
    end = resolve;
  });
  hasCome = false;
  return (isLoaded = true) => {
    end();
    hasCome = isLoaded;
    if (!isLoaded) return;
    for (const tell of waiting) tell();
    waiting = [];
  };
}

/**
 * Resolves when the request for the app details has ended, and at once if there is none. A user
 * should not wait longer than that.
 */
export const appDetailsSettled = (): Promise<void> => request;

/** Resolves when the app details have come, which may take several requests. */
export const appDetailsLoaded = (): Promise<void> =>
  new Promise((resolve) => {
    if (hasCome) resolve();
    else waiting.push(resolve);
  });
