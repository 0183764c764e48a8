import type { Page, Request } from 'playwright-core';
import { expect } from 'vitest';

/** A watched page keeps the delays of the timers that are still to run, by their ids. */
type Watched = typeof window & { pendingTimers: Map<number, number> };

/** A timer of this many milliseconds or more is a time limit, such as the session's, and no work. */
const shortestLimit = 5000;

/** A busy machine takes its time to start the app. */
const longestStart = { timeout: 30_000 };

/** Runs in the page, before its own scripts. */
function trackTimers(): void {
  const { setTimeout: start, clearTimeout: stop } = window;
  const timers = new Map<number, number>();
  Object.assign(window, {
    pendingTimers: timers,
    setTimeout(callback: (...values: unknown[]) => void, delay = 0, ...values: unknown[]) {
      const id = start(() => {
        timers.delete(id);
        callback(...values);
      }, delay);
      timers.set(id, delay);
      return id;
    },
    clearTimeout(id: number) {
      timers.delete(id);
      stop(id);
    },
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
  return () => expect.poll(work, longestStart).toEqual([]);
}
