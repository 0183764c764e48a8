/*
 * Checks that late loading waits for a pending request, using a held answer and a faked clock.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { ajax } from '#core/server/ajax';
import { announcements } from '../../views/viewAnnouncements';
import { loadLater } from './lateLibraries';

it('libraries for later taps load after the first drawing, and only once the rows are there', async () => {
  // Other timing functions stay real, so that the request can still complete.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const load = vi.fn(async () => {});
  loadLater(load);
  await commands.answerRequests('/rows', { body: '{}', held: true });
  const rows = new Promise((complete) => ajax({ url: '/rows', complete }));
  announcements.raiseEvent('firstdrawing');
  // At 2000 ms a round, the loader looks 30 times and puts itself off each time.
  vi.advanceTimersByTime(60_000);
  expect(load).not.toHaveBeenCalled();

  await commands.releaseAnswers('/rows');
  await rows;
  // Loading was already planned, so this second event must not cause a second load.
  announcements.raiseEvent('firstdrawing');
  vi.advanceTimersByTime(60_000);
  expect(load).toHaveBeenCalledOnce();
});
