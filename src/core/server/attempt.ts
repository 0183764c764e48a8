export type Fail = (message: string) => void;

/** Hands on what a step gives, or why it failed. The callback's own errors are not the step's. */
export function attempt<T>(
  step: () => T,
  fail: Fail,
  callback: (result: T) => void,
  message?: string,
): void {
  let result: T;
  try {
    result = step();
  } catch (error) {
    fail(message ?? (error as Error).message);
    return;
  }
  callback(result);
}
