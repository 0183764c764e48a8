/*
 * Checks that a page restored from the browser's back-forward cache stays hidden until the session
 * question is settled. Page events are raised by hand, while held replies let the test look at the
 * page before the server has answered. A running session or a dropped connection shows the page,
 * an ended session reloads it, and silence shows it after the time limit.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { defaultWorkspace } from '#core/needs';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { replace } from '#test/replace';
import './shownAgain';

const { documentElement: root } = document;
const reload = vi.spyOn(page, 'reload').mockReturnValue();

/**
 * The listeners ignore page events that are not marked as persisted.
 */
const raise = (event: string) =>
  window.dispatchEvent(new PageTransitionEvent(event, { persisted: true }));

afterEach(() => {
  vi.useRealTimers();
  root.hidden = false;
});

beforeEach(() => {
  reload.mockClear();
  replace(vq, 'workspace', { metadata: { ...defaultWorkspace, getController: () => '/session' } });
});

test.each([
  ['still runs', { body: '{"status":"success"}' }, false],
  ['has ended', { body: '{"Status":"Session invalid"}' }, true],
  ['may still run', { drop: true }, false],
])('a page whose session %s is hidden until that is known', async (_, reply, reloads) => {
  replace(page, 'isGoingOn', true);
  await commands.answerRequests('/session', { ...reply, held: true });
  raise('pagehide');
  raise('pageshow');
  // The user can leave the page once more, and is asked about entries.
  expect([root.hidden, page.isGoingOn]).toEqual([true, false]);
  await commands.releaseAnswers('/session');
  const loads = reloads ? 1 : 0;
  // After a reload has been requested, the page stays hidden, so the old content does not flash
  // up.
  await vi.waitFor(() => expect([root.hidden, reload.mock.calls.length]).toEqual([reloads, loads]));
});

test('a page whose server keeps silent is shown after a while', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await commands.answerRequests('/session', { held: true });
  raise('pagehide');
  raise('pageshow');
  // The limit is 5000 ms: the page is still hidden after 4999 and shown one millisecond later.
  vi.advanceTimersByTime(4999);
  expect(root.hidden).toBe(true);
  vi.advanceTimersByTime(1);
  await vi.waitFor(() => expect(root.hidden).toBe(false));
  await commands.releaseAnswers('/session');
});
