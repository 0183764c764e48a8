import { isFunction } from '#core/values/kinds';

/** Some handlers report success and failure with one function. */
export type Outcome = (succeeded: boolean, answer?: unknown) => void;

/** Returns a function that replaces an optional callback. */
export const callbackFor =
  <Given extends unknown[]>(callback: ((...given: Given) => void) | undefined, scope: unknown) =>
  (...given: Given): void => {
    if (isFunction(callback)) callback.call(scope, ...given);
  };
