export type Fail = (message: string) => void;

/**
 * Passes on the result of a step, or the reason of its failure. An exception in the callback does
 * not count as a failure of the step.
 */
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
