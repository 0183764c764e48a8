import { runSafely } from '#core/log/runSafely';
import { answerOf } from '../../container/answerOf';
import type { BrowserWindow } from '../../container/container';

interface WindowPoll {
  window: BrowserWindow;
  /** Only pages below these addresses are polled, since any other page could fake the answer. */
  folders: string[];
  /**
   * These expressions run in the page, one after the other. While the first one is empty, there is
   * no answer yet.
   */
  expressions: string[];
  /** Gets the values as texts. This happens only once, and then the window closes. */
  handOver(...values: string[]): void;
  /** Runs if the window closes without an answer. */
  givenUp?(): void;
  /** Runs if the phone runs no script in the page, so that an answer there can't be found. */
  unanswered?(): void;
}

const interval = 500;

/**
 * Polls the pages in a window over the app until one of them has an answer. The polling stops when
 * the user closes the window.
 */
export function pollWindow(poll: WindowPoll): void {
  const { window, folders, expressions, handOver, givenUp, unanswered } = poll;
  let timer: ReturnType<typeof setInterval> | undefined;
  let isAnswered = false;

  const stop = () => {
    clearInterval(timer);
    timer = undefined;
  };

  const ask = (asking: typeof timer, values: string[]) => {
    window.executeScript({ code: expressions[values.length] as string }, ([value]) => {
      // The page has changed in the meantime, or an earlier request has brought the answer.
      if (timer !== asking) return;
      values.push(String(value ?? ''));
      if (!values[0]) return;
      if (values.length < expressions.length) {
        ask(asking, values);
        return;
      }
      stop();
      isAnswered = true;
      runSafely(() => handOver(...values));
      window.close();
    });
  };

  window.on('loadstart', stop);
  window.on('exit', () => {
    stop();
    if (!isAnswered) givenUp?.();
  });
  window.on('loadstop', ({ url }) => {
    stop();
    if (isAnswered || !folders.some((folder) => isBelow(folder, url))) return;
    const started = setInterval(() => ask(started, []), interval);
    timer = started;
    answerOf((ok) => window.executeScript({ code: '1' }, ok)).catch(() => {
      if (timer === started) unanswered?.();
    });
  });
}

/**
 * Returns an expression for a value of the page's own result, `obj`. The page may change between
 * two requests, so the value is kept in its session storage.
 */
export const keptInPage = (name: string, value: string): string =>
  `(typeof obj === 'object' && sessionStorage.setItem('${name}', ${value} || ''), sessionStorage.getItem('${name}'))`;

function isBelow(folder: string, address: string): boolean {
  const { origin, pathname } = new URL(folder);
  // The window does not always know its address.
  const page = new URL(address || 'about:blank');
  return page.origin === origin && page.pathname.startsWith(pathname);
}
