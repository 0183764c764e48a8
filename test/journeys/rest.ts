import type { Page } from 'playwright-core';
import { expect } from 'vitest';

type Watched = typeof window & {
  /** Holds the delays of the timers that are still to run, by their ids. */
  pendingTimers: Map<number, number>;
  /** Holds the ids of the timers that run again and again. */
  repeatingTimers: Set<number>;
  /** Holds the ids of the steps that wait for the next picture. */
  pendingFrames: Set<number>;
};

/** A timer of this many milliseconds or more is a time limit, such as the session's, and no work. */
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

/** Runs in the page, and names its timers, animations and steps for the next picture. */
const workInPage = (limit: number): string[] => [
  ...[...(window as Watched).pendingTimers.values()]
    .filter((delay) => delay < limit)
    .map((delay) => `${delay} ms`),
  ...document
    .getAnimations()
    .filter(({ playState }) => playState === 'running')
    .map(() => 'an animation'),
  ...[...(window as Watched).pendingFrames].map(() => 'a picture'),
];

/** Counts the timers of a watched page. At rest these are time limits, and those that repeat. */
export const countTimers = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const { pendingTimers, repeatingTimers } = window as Watched;
    return pendingTimers.size + repeatingTimers.size;
  });

/**
 * Watches the requests of a page, and returns a function that tells the addresses of those under way.
 * The browser itself reports them at once. The library does so only after a test's route has seen them.
 */
async function watchRequests(page: Page): Promise<() => string[]> {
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
  return () => [...requests.values()].map(({ url }) => url);
}

/**
 * Watches a page from before it loads. Returns a function that waits until the page has no request,
 * timer, animation or next picture under way, so that nothing more happens without the user.
 */
export async function watchWork(page: Page): Promise<() => Promise<void>> {
  const addresses = await watchRequests(page);
  await page.addInitScript(trackTimers);

  // An answer may start a timer and a timer a request, so the requests are read on both sides.
  const work = async () => [
    ...addresses(),
    ...(await page.evaluate(workInPage, shortestLimit)),
    ...addresses(),
  ];
  return () => expect.poll(work).toEqual([]);
}
