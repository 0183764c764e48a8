import { expect, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';

/** Stops the timers for the rest of the test, which then runs them itself. Animation frames still run. */
export function holdTimers(): void {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
}

/** Resolves at the next event, after the listeners that were added earlier have run. */
export const nextEvent = (target: EventTarget, type: string) =>
  new Promise((resolve) => target.addEventListener(type, resolve, { once: true }));

export const untilRequested = (path: string, count = 1) =>
  vi.waitFor(async () => expect(await commands.requestsSeen(path)).toHaveLength(count));

/** Watches the requests that the page sends during the rest of the test. */
export function watchRequests() {
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send');
  onTestFinished(() => send.mockRestore());
  const sent = () => send.mock.contexts as XMLHttpRequest[];
  // A request that was aborted counts as if it had never been sent.
  const ended: number[] = [XMLHttpRequest.DONE, XMLHttpRequest.UNSENT];
  const open = () => sent().filter(({ readyState }) => !ended.includes(readyState));
  return {
    sent,
    /** Resolves when every request has ended and its callbacks have run. */
    untilAnswered: () => vi.waitFor(() => expect(open()).toHaveLength(0)),
  };
}
