import { vi } from 'vitest';
import { holdTimers } from '#test/waiting';

/** An item that is dropped on the exact middle of another one does not move. */
const aboveMiddleOf = (element: Element) => {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { clientX: x + width / 2, clientY: y + height / 2 - 1 };
};

/** Advances the clock after each step, because lists check the pointer only at intervals. */
export async function dragItem(item: Element, target: Element): Promise<void> {
  const send = (receiver: Element, type: string, position: object) =>
    receiver.dispatchEvent(
      new PointerEvent(type, {
        pointerType: 'mouse',
        bubbles: true,
        cancelable: true,
        ...position,
      }),
    );
  const [start, end] = [aboveMiddleOf(item), aboveMiddleOf(target)];
  holdTimers();
  send(item, 'pointerdown', start);
  for (const part of [0.5, 0.9, 1]) {
    const clientX = start.clientX + (end.clientX - start.clientX) * part;
    const clientY = start.clientY + (end.clientY - start.clientY) * part;
    send(document.body, 'pointermove', { clientX, clientY });
    await vi.advanceTimersByTimeAsync(80);
  }
  send(document.body, 'pointerup', end);
  await vi.runOnlyPendingTimersAsync();
  vi.useRealTimers();
}
