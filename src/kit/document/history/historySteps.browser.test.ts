/*
 * Checks on the browser's real history that several calls of toFirstEntry share one step back.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { leaving } from '#core/leaving/leaving';
import { addEntry, entryOnShow, replaceAddress } from './historyEntries';
import './historySteps';

test('answers that report the end of the session together take one step to the first entry, which then names the screen on show', async () => {
  entryOnShow();
  addEntry({});
  replaceAddress('#incidents');
  // A second step would leave the page of the tests.
  const go = vi.spyOn(history, 'go').mockReturnValue();
  const leave = vi.fn();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  for (let answers = 0; answers < 3; answers++) leaving.toFirstEntry(leave);
  expect(go.mock.calls).toEqual([[-1]]);
  // The mocked go has moved nothing, so this takes the single step for real. Its popstate ends the
  // detour, which runs leave.
  history.back();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  expect(location.hash).toBe('#incidents');
  // This is past the longest wait for the step, so a timer that the arrival had not cleared would
  // call leave again.
  vi.advanceTimersByTime(10_000);
  expect(leave).toHaveBeenCalledOnce();
});
