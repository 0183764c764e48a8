import type { Page } from 'playwright-core';

/** Lets each half a minute for which the page waits from now on pass within a second. */
export const hurry = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const { now } = Date;
    const { setTimeout: start } = window;
    const halfMinute = 30_000;
    const startTimer = (run: () => void, delay?: number, ...given: unknown[]) => {
      if (delay !== halfMinute) return start(run, delay, ...given);
      return start(() => {
        Date.now = () => now.call(Date) + halfMinute;
        run();
      }, 1000);
    };
    Object.assign(window, { setTimeout: startTimer });
  });
