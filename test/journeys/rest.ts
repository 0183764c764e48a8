import type { Page, Request } from 'playwright-core';
import { expect } from 'vitest';

type Watched = typeof window & {
  /** Holds the delays of the timers that are still to run, by their ids. */
  pendingTimers: Map<number, number>;
  /** Holds the ids of the timers that run again and again. */
  repeatingTimers: Set<number>;
};

/** A timer of this many milliseconds or more is a time limit, such as the session's, and no work. */
const shortestLimit = 5000;

/** Runs in the page, before its own scripts. */
function trackTimers(): void {
  const { setTimeout: start, setInterval: repeat, clearTimeout: stop } = window;
  const timers = new Map<number, number>();
  const repeating = new Set<number>();
  /** The browser lets both functions stop either kind of timer. */
  const clear = (id: number) => {
    timers.delete(id);
    repeating.delete(id);
    stop(id);
  };
  Object.assign(window, {
    pendingTimers: timers,
    repeatingTimers: repeating,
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
  });
}

/** Runs in the page, and names its timers and animations. */
const workInPage = (limit: number): string[] => [
  ...[...(window as Watched).pendingTimers.values()]
    .filter((delay) => delay < limit)
    .map((delay) => `${delay} ms`),
  ...document
    .getAnimations()
    .filter(({ playState }) => playState === 'running')
    .map(() => 'an animation'),
];

/** Counts the timers of a watched page. At rest these are time limits, and those that repeat. */
export const countTimers = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const { pendingTimers, repeatingTimers } = window as Watched;
    return pendingTimers.size + repeatingTimers.size;
  });

/**
 * Watches a page from before it loads. Returns a function that waits until the page has no request,
 * timer or animation under way, so that nothing more happens without the user.
 */
export async function watchWork(page: Page): Promise<() => Promise<void>> {
  const requests = new Set<Request>();
  page.on('request', (request) => requests.add(request));
  page.on('requestfinished', (request) => requests.delete(request));
  page.on('requestfailed', (request) => requests.delete(request));
  // The browser does not report the end of a request whose page is gone.
  page.on('domcontentloaded', () => requests.clear());
  await page.addInitScript(trackTimers);

  const addresses = () => [...requests].map((request) => request.url());
  // An answer may start a timer and a timer a request, so the requests are read on both sides.
  const work = async () => [
    ...addresses(),
    ...(await page.evaluate(workInPage, shortestLimit)),
    ...addresses(),
  ];
  return () => expect.poll(work).toEqual([]);
}
