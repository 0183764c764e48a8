/*
 * Calls `leaveEntries` three times while `history.go` is stubbed, and expects a single step of -1.
 * The callback runs once, after `history.back()` has really taken the step that the stub
 * swallowed.
 */
import { expect, test, vi } from 'vitest';
import { page } from '#core/server/page';
import { addEntry, entryOnShow } from './historyEntries';
import './historySteps';

test('answers that report the end of the session together take one step to the first entry', async () => {
  entryOnShow();
  addEntry({});
  // A second step would leave the page of the tests.
  const go = vi.spyOn(history, 'go').mockReturnValue();
  const leave = vi.fn();
  for (let answers = 0; answers < 3; answers++) page.leaveEntries(leave);
  expect(go.mock.calls).toEqual([[-1]]);
  history.back();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
});
