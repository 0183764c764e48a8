/*
 * Checks that `guardTaps` runs one flow at a time for controls that share a lock, ignores the
 * second tap of a double tap, and lets the focus return to the button afterwards.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { guardTaps } from './tapGuard';

it('controls that lock together start one flow at a time, however it ends', async () => {
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const [yes, no, pending] = [0, 1, 2].map(() => document.createElement('button')) as [
    HTMLButtonElement,
    HTMLButtonElement,
    HTMLButtonElement,
  ];
  const link = document.createElement('a');
  // A control that was disabled before the flow has to stay so after it.
  pending.disabled = true;
  let end = () => {};
  // Each run stays open until the test calls `end`, which always belongs to the latest run.
  const flow = vi.fn(() => new Promise<void>((resolve) => (end = resolve)));

  const first = guardTaps([yes, no, pending, link], flow);
  expect([yes.disabled, no.disabled]).toEqual([true, true]);
  expect(link.ariaDisabled).toBe('true');
  // Sharing one busy control is enough to be turned away, so neither call runs the flow.
  await guardTaps([no], flow);
  await guardTaps([link], flow);
  expect(flow).toHaveBeenCalledOnce();
  end();
  await first;
  expect([yes.disabled, no.disabled, pending.disabled]).toEqual([false, false, true]);
  expect(link.ariaDisabled).toBeNull();

  await guardTaps([no, link], () => Promise.reject(new Error('Lost')));
  expect(logged).toHaveBeenCalledOnce();
  // A failed flow is logged and has to release its controls too, or this one couldn't start.
  const second = guardTaps([link], flow);
  expect(flow).toHaveBeenCalledTimes(2);
  end();
  await second;
});

it('the second tap of a hasty user starts nothing, also when the first flow has ended by then', async () => {
  const button = document.body.appendChild(document.createElement('button'));
  const flow = vi.fn(() => Promise.resolve());
  let ended = Promise.resolve();
  button.addEventListener('click', () => {
    ended = guardTaps([button], flow);
  });
  const started = [];
  // The number is the click count of the event: 2 marks the second tap of a double tap, while the
  // last 1 begins a new tap and starts the flow again.
  for (const detail of [1, 2, 1]) {
    button.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }));
    await ended;
    started.push(flow.mock.calls.length);
  }
  button.remove();
  expect(started).toEqual([1, 1, 2]);
});

it('whoever presses a button by key comes back to it from the window that it opens', async () => {
  const button = document.body.appendChild(document.createElement('button'));
  const dialog = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => {
    button.remove();
    dialog.remove();
  });
  button.focus();
  await guardTaps([button], async () => {
    // The browser takes the focus from a disabled button only after a frame.
    await new Promise(requestAnimationFrame);
    // A frame's callback runs before that frame is drawn, so only the second one comes after a
    // full frame.
    await new Promise(requestAnimationFrame);
    openWindow(dialog);
  });
  expect(document.activeElement).toBe(dialog);
  closeWindow(dialog);
  expect(document.activeElement).toBe(button);
  expect(button.ariaDisabled).toBeNull();
});
