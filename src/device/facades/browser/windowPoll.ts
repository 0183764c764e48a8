import { runSafely } from '#core/log/runSafely';
import type { BrowserWindow } from '../../container/container';

interface WindowPoll {
  window: BrowserWindow;
  /** Only pages below these addresses are asked; any page could pretend to have the answer. */
  folders: string[];
  /** They run in the page, one after the other. While the first one is empty there is no answer yet. */
  expressions: string[];
  /** Gets their values as texts, once; the window closes then. */
  handOver(...values: string[]): void;
  /** Is called when the window closes without an answer. */
  givenUp?(): void;
}

const interval = 500;

/**
 * Waits until a page in a window over the app has an answer. Polling stops when the user closes the
 * window.
 */
export function pollWindow(poll: WindowPoll): void {
  const { window, folders, expressions, handOver, givenUp } = poll;
  let timer: ReturnType<typeof setInterval> | undefined;
  let isAnswered = false;

  const stop = () => {
    clearInterval(timer);
    timer = undefined;
  };

  const ask = (asking: typeof timer, values: string[]) => {
    window.executeScript({ code: expressions[values.length] as string }, ([value]) => {
      // The page has changed meanwhile, or an earlier turn has brought the answer.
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
  });
}

/**
 * Returns an expression for a value of the page's own result, `obj`. The page may move on between
 * two questions, so the value stays in its session storage.
 */
export const keptInPage = (name: string, value: string): string =>
  `(typeof obj === 'object' && sessionStorage.setItem('${name}', ${value} || ''), sessionStorage.getItem('${name}'))`;

function isBelow(folder: string, address: string): boolean {
  const { origin, pathname } = new URL(folder);
  // The window does not always know where it is.
  const page = new URL(address || 'about:blank');
  return page.origin === origin && page.pathname.startsWith(pathname);
}
