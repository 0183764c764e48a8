import { decode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import type { BrowserWindow } from '#device/container/container';
import { pollWindow } from '#device/facades/browser/windowPoll';
import { showError } from '../../common/screens/dialogBox';

/** Pages of other services write a result as a record, or as a list whose first entry it is. */
function readResult(text: string): object | undefined {
  try {
    const [result] = [decode(text)].flat();
    return isObject(result) ? result : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Passes on the result that a page of another service has left. If it can't be read, the user is told, and `miss` is
 * called.
 */
export function takeResult<Result extends object>(
  text: string,
  use: (result: Result) => void,
  miss?: () => void,
): void {
  const result = readResult(text);
  if (result) use(result as Result);
  else {
    showError('Something went wrong.');
    miss?.();
  }
}

/**
 * Waits until a page in one of the folders has a value for the expression, and passes it on when the page's window
 * has closed. Without a result `miss` is called, since the user may have completed the step all the same.
 */
export const awaitResult = <Result extends object>(
  window: BrowserWindow,
  folders: string[],
  expression: string,
  use: (result: Result) => void,
  miss: () => void,
): void =>
  pollWindow({
    window,
    folders,
    expressions: [expression],
    // The window closes only after this callback, so the result is used a moment later.
    handOver: (text) => void setTimeout(() => takeResult(text, use, miss)),
    givenUp: miss,
  });
