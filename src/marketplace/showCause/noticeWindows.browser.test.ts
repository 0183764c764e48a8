/*
 * Drives the click handlers that importing the notice windows registers, while the server holds
 * its answers back. Each test draws a button, runs the template-load handler that binds it, and
 * reads from the button's locked state whether a tap has started an acknowledgement.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { noteSending } from '#core/leaving/sentParts';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import './noticeWindows';

const controller = '/lateNotices';

/** Draws a reason as the window does, and returns its button. */
function draw(widgetId: string): HTMLButtonElement {
  document.body.innerHTML =
    '<main class="ack_btn"><button class="acknowledge" data-index="501">Read</button></main>';
  const elem = document.querySelector('main');
  VWEH.getHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD)?.({ elem });
  return document.querySelector('button') as HTMLButtonElement;
}

beforeEach(async () => {
  workspaceMetadata.setControllerUrl(controller);
  await commands.answerRequests(controller, { held: true });
});

it('an acknowledgement counts as lost after half a minute of its own', async () => {
  const button = draw('SCN_ACKNOWLEDGE_APP');
  // The clock is faked before the click, because the click starts the timer that limits the wait.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // The other sending begins here, 20 seconds before the click. At 40 seconds in all the tap has
  // waited only 20 and stays locked; the last 10 complete its own 30.
  onTestFinished(noteSending([document.body]));
  await vi.advanceTimersByTimeAsync(20_000);
  button.click();
  await vi.advanceTimersByTimeAsync(20_000);
  expect([button.disabled, document.querySelector('dialog')]).toEqual([true, null]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(button.disabled).toBe(false);
  expect(document.querySelector('dialog')?.textContent).toContain('this may have gone through');
});

it('a tap that was meant for what stood there before a notice acknowledges nothing', async () => {
  const button = draw('SCN_DETAILS_APP');
  const isSent = () => button.disabled || button.ariaDisabled === 'true';
  // On a busy machine, the first click could come after the half second.
  const waits = button.getAnimations();
  for (const wait of waits) wait.pause();
  // Without force, the click could wait in vain for a button whose animations are paused.
  await userEvent.click(button, { force: true });
  expect(isSent()).toBe(false);
  for (const wait of waits) wait.finish();
  await userEvent.click(button, { force: true });
  expect(isSent()).toBe(true);
});
