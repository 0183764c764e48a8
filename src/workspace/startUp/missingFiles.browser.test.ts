import { expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { vq } from '#core/root';
import { watchMissingFiles } from './missingFiles';

it('a screen tells once of its missing files, and again when the user has tried anew', () => {
  const show = vi.fn();
  vq.Dialog = class {
    show = show;
  } as never;
  const told = (selector?: string) => {
    if (selector) document.querySelector<HTMLElement>(selector)?.click();
    globalEvents.raiseEvent('filemissing', 'FORM_FRAMEWORK');
    globalEvents.raiseEvent('filemissing', 'FORM_CONTAINER_FRAMEWORK');
    return show.mock.calls.length;
  };
  document.body.innerHTML = `<div role="dialog"><a>Pay</a></div>
    <div role="dialog">The system could not answer.<br>Please try again.<button>OK</button></div>`;
  watchMissingFiles();
  MessageBus.publish('WIDGET_RENDERED');
  expect([told(), told('button'), told('a')]).toEqual([1, 1, 2]);
});
