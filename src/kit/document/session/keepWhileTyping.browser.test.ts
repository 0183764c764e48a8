/*
 * Types into a field while the clock jumps ahead, and reads from the posted bodies when the
 * session is kept alive.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { announce } from '#core/server/filterChain';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import '../../leaving/answers';

const minute = 60_000;

afterEach(() => {
  vi.useRealTimers();
  // Sets the time of the last request back to the real clock, since the test leaves it minutes
  // ahead.
  announce('ajaxStart');
});

it('the server hears of a user who only types', async () => {
  workspaceMetadata.setControllerUrl('/fulfilment/controller');
  await commands.answerRequests('/controller', { drop: true }, { body: '{}' });
  document.body.innerHTML = '<input aria-label="Comment">';
  const field = document.querySelector('input') as HTMLElement;
  const start = Date.now();
  // Only `Date` is faked, so the timers behind `waitFor` still run.
  vi.useFakeTimers({ toFake: ['Date'] });
  const typeAfter = async (minutes: number) => {
    vi.setSystemTime(start + minutes * minute);
    await userEvent.type(field, 'ab');
  };
  const actions = async () =>
    (await commands.requestsSeen('/controller')).map(({ body }) =>
      new URLSearchParams(body).get('INPUT_ACTION'),
    );

  await typeAfter(4);
  expect(await actions()).toEqual([]);
  await typeAfter(6);
  await vi.waitFor(async () => expect(await actions()).toEqual(['ACTIVE_TOKEN']));
  // The request at minute 6 restarts the silence: minute 10 is 4 later, minute 12 is 6.
  await typeAfter(10);
  await typeAfter(12);
  await vi.waitFor(async () => expect(await actions()).toHaveLength(2));
});
