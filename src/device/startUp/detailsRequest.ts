let request: Promise<void> = Promise.resolve();

/** Notes that the app details are on their way. Returns the callback for the end of the request. */
export function markAppDetailsRequested(): () => void {
  let end = () => {};
  request = new Promise((resolve) => {
    end = resolve;
  });
  return end;
}

/** Resolves when the app details are in or have failed, and at once if none are on their way. */
export const appDetailsSettled = (): Promise<void> => request;
