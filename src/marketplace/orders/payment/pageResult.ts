import { decode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import type { BrowserWindow } from '#device/container/container';
import { pollWindow } from '#device/facades/browser/windowPoll';
import { showError } from '../../common/screens/dialogBox';

/** Pages of other services write a result as a record, or as a list that begins with it. */
function readResult(text: string): object | undefined {
  try {
    const [result] = [decode(text)].flat();
    return isObject(result) ? result : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Uses the result that a page of another service has left. If that is none, the user learns it, and
 * `miss` is called.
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
 * Waits until a page below one of the folders gives a value for the expression, and uses that when
 * the page's window has closed. Without a result `miss` is called: what the user has done there may count
 * all the same.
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
    // The poll closes the window in this very turn.
    handOver: (text) => void setTimeout(() => takeResult(text, use, miss)),
    givenUp: miss,
  });
