import { isFunction } from '#core/values/kinds';

/** Some handlers report success and failure through one function. */
export type Outcome = (succeeded: boolean, answer?: unknown) => void;

export const outcomeFor =
  (callback: Outcome | undefined, scope: unknown): Outcome =>
  (succeeded, answer) => {
    if (isFunction(callback)) callback.call(scope, succeeded, answer);
  };
