/*
 * Checks when a missing file ends the start and when it opens an error window. The tests share one
 * watcher and depend on their order: the second publishes 'WIDGET_RENDERED', after which the
 * watcher no longer counts the app as starting.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { vq } from '#core/root';
import { container } from '#device/container/container';
import { watchMissingFiles } from './missingFiles';

beforeAll(watchMissingFiles);

it('without the layout the app cannot start, whichever file is missing', () => {
  const confirm = vi.fn();
  container.dialogs = { confirm, prompt: vi.fn() };
  for (const name of ['VQ_READY', 'IMPL_APPL_ZAV_JQTBS']) {
    globalEvents.raiseEvent('filemissing', name);
  }
  expect(confirm.mock.calls.map(([message]) => message)).toEqual(['The app could not start.']);
});

it('a screen tells once of its missing files, and again when the user has tried anew', async () => {
  const show = vi.fn();
  vq.Dialog = class {
    show = show;
  } as never;
  // Raises two missing files and returns the total of windows so far, as the mock is never reset.
  const told = (selector?: string) => {
    if (selector) document.querySelector<HTMLElement>(selector)?.click();
    globalEvents.raiseEvent('filemissing', 'FORM_FRAMEWORK');
    globalEvents.raiseEvent('filemissing', 'FORM_CONTAINER_FRAMEWORK');
    return show.mock.calls.length;
  };
  document.body.innerHTML = `<div role="dialog"><a>Pay</a></div>
    <div role="dialog">The system could not answer.<br>Please try again.<button>OK</button></div>`;
  MessageBus.publish('WIDGET_RENDERED');
  // The button lies in the error window, so pressing it is no new attempt. The link lies in
  // another dialog and is one.
  expect([told('a'), told('button'), told('a')]).toEqual([1, 1, 2]);
  const toldAt = async (address: string) => {
    location.hash = address;
    await new Promise((resolve) => addEventListener('hashchange', resolve, { once: true }));
    return told();
  };
  expect(await toldAt('#WORKSPACE_ID=FORMS')).toBe(3);
  // The old address followed by '&' still counts as the same screen.
  expect(await toldAt('#WORKSPACE_ID=FORMS&LAYOUT_ID=FIELDS')).toBe(3);
  expect(await toldAt('#WORKSPACE_ID=FORMS')).toBe(4);
});
