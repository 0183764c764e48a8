import type { Page } from 'playwright-core';
import { expect } from 'vitest';

type Watched = typeof window & {
  /** The delays of the pending timers, by their ids. */
  pendingTimers: Map<number, number>;
  /** The ids of the repeating timers. */
  repeatingTimers: Set<number>;
  /** The ids of the callbacks that wait for the next frame. */
  pendingFrames: Set<number>;
};

/**
 * In milliseconds. A timer of this length or more is a time limit, such as the session's, and doesn't count as work.
 */
const shortestLimit = 5000;

/** Runs in the page, before its own scripts. */
function trackTimers(): void {
  const { setTimeout: start, setInterval: repeat, clearTimeout: stop } = window;
  const { requestAnimationFrame: draw, cancelAnimationFrame: drop } = window;
  const timers = new Map<number, number>();
  const repeating = new Set<number>();
  const frames = new Set<number>();
  /** The browser lets both functions stop either kind of timer. */
  const clear = (id: number) => {
    timers.delete(id);
    repeating.delete(id);
    stop(id);
  };
  Object.assign(window, {
    pendingTimers: timers,
    repeatingTimers: repeating,
    pendingFrames: frames,
    setTimeout(callback: (...values: unknown[]) => void, delay = 0, ...values: unknown[]) {
      const id = start(() => {
        timers.delete(id);
        callback(...values);
      }, delay);
      timers.set(id, delay);
      return id;
    },
    setInterval(...given: Parameters<typeof repeat>) {
      const id = repeat(...given);
      repeating.add(id);
      return id;
    },
    clearTimeout: clear,
    clearInterval: clear,
    requestAnimationFrame(callback: FrameRequestCallback) {
      const id = draw((time) => {
        frames.delete(id);
        callback(time);
      });
      frames.add(id);
      return id;
    },
    cancelAnimationFrame(id: number) {
      frames.delete(id);
      drop(id);
    },
  });
}

/** What all bindings show while they wait for the server. */
const loadingSigns = '.vq-mask, [data-item-id="load-mask"], .loading-sign, .page-mask';

/**
 * Runs in the page, and lists its timers, animations, callbacks for the next frame, waits and loading signs. While the
 * browser prepares a script that has just arrived, only the last two tell that more will happen.
 */
const workInPage = ({ limit, signs }: { limit: number; signs: string }): string[] => [
  ...[...(window as Watched).pendingTimers.values()]
    .filter((delay) => delay < limit)
    .map((delay) => `${delay} ms`),
  ...document
    .getAnimations()
    .filter(({ playState }) => playState === 'running')
    .map(() => 'an animation'),
  ...[...(window as Watched).pendingFrames].map(() => 'a picture'),
  ...(globalThis.VQLOADMASKMANAGER?.loadMaskRequestQueue ?? []).map(() => 'a wait'),
  ...[...document.querySelectorAll(signs)]
    .filter((sign) => sign.checkVisibility({ visibilityProperty: true }))
    .map(() => 'a loading sign'),
];

/** Returns the number of timers on a watched page. At rest these are time limits and repeating timers. */
export const countTimers = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const { pendingTimers, repeatingTimers } = window as Watched;
    return pendingTimers.size + repeatingTimers.size;
  });

/**
 * Watches the requests of a page, and returns a function that lists the addresses of those that are pending. The
 * browser itself reports them at once, while the library does so only after a test's route has handled them.
 */
async function watchRequests(page: Page): Promise<() => Promise<string[]>> {
  const requests = new Map<string, { url: string; frameId?: string; loaderId: string }>();
  const session = await page.context().newCDPSession(page);
  session.on('Network.requestWillBeSent', ({ requestId, request: { url }, frameId, loaderId }) =>
    requests.set(requestId, { url, frameId, loaderId }),
  );
  session.on('Network.loadingFinished', ({ requestId }) => requests.delete(requestId));
  session.on('Network.loadingFailed', ({ requestId }) => requests.delete(requestId));
  // The browser does not report the end of a request whose page is gone.
  session.on('Page.frameNavigated', ({ frame }) => {
    for (const [id, { frameId, loaderId }] of requests) {
      const isOfFrame = !frame.parentId || frameId === frame.id;
      if (isOfFrame && loaderId !== frame.loaderId) requests.delete(id);
    }
  });
  await Promise.all([session.send('Network.enable'), session.send('Page.enable')]);
  return async () => {
    // The page answers once it has nothing else to do, and has reported its requests by then. A test may have stopped
    // the clock of the first wait, but not that of the second.
    const expression = `new Promise((resolve) => {
      requestIdleCallback(resolve);
      scheduler.postTask(resolve, { delay: 100 });
    })`;
    await session.send('Runtime.evaluate', { expression, awaitPromise: true });
    return [...requests.values()].map(({ url }) => url);
  };
}

/**
 * Watches a page from before it loads. It is at rest when no request, timer, animation or animation frame is pending and
 * no loading sign shows, so that nothing more happens without the user.
 */
export async function watchWork(page: Page) {
  const addresses = await watchRequests(page);
  await page.addInitScript(trackTimers);

  // An answer may start a timer, and a timer may send a request, so the requests are read both before and after.
  const work = async () => [
    ...(await addresses()),
    ...(await page.evaluate(workInPage, { limit: shortestLimit, signs: loadingSigns })),
    ...(await addresses()),
  ];
  return {
    atRest: () => expect.poll(work).toEqual([]),
    isAtRest: async () => (await work()).length === 0,
  };
}
