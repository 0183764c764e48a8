import { expect, it, onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { noteSending } from '#core/server/sentParts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import './noticeWindows';

const controller = '/lateNotices';

it('an acknowledgement counts as lost after half a minute of its own', async () => {
  workspaceMetadata.setControllerUrl(controller);
  await commands.answerRequests(controller, { held: true });
  document.body.innerHTML =
    '<main><button class="acknowledge" data-index="501">Read</button></main>';
  const elem = document.querySelector('main');
  const button = document.querySelector('button');
  VWEH.getHandler('SCN_ACKNOWLEDGE_APP', VWEC.AFTER_TEMPLATE_LOAD)?.({ elem });
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  onTestFinished(noteSending([document.body]));
  await vi.advanceTimersByTimeAsync(20_000);
  button?.click();
  await vi.advanceTimersByTimeAsync(20_000);
  expect([button?.disabled, document.querySelector('dialog')]).toEqual([true, null]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(button?.disabled).toBe(false);
  expect(document.querySelector('dialog')?.textContent).toContain('this may have gone through');
});
