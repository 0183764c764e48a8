let request: Promise<void> = Promise.resolve();

/**
 * Records that the app details have been requested. Call the returned function at the end of the
 * request.
 */
export function markAppDetailsRequested(): () => void {
  let end = () => {};
  request = new Promise((resolve) => {
    end = resolve;
  });
  return end;
}

/** Resolves when the request for the app details has ended, and at once if there is none. */
export const appDetailsSettled = (): Promise<void> => request;
