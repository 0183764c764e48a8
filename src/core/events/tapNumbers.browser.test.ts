import { expect, it } from 'vitest';
import './presses';

/**
 * Taps at a time, as a phone's browser does that gives every tap the number 1. Returns the number
 * after the count.
 */
function tap(time: number, more: PointerEventInit = {}): number {
  const event = new PointerEvent('click', { detail: 1, pointerType: 'touch', ...more });
  Object.defineProperty(event, 'timeStamp', { value: 10_000 + time });
  document.body.dispatchEvent(event);
  return event.detail;
}

it('numbers the taps that follow each other on one spot, and leaves mouse and keys alone', () => {
  expect([tap(0), tap(150, { clientX: 9 }), tap(500), tap(950)]).toEqual([1, 2, 3, 1]);
  expect(tap(1000, { clientX: 60, detail: 2 })).toBe(1);
  const mouse = { pointerType: 'mouse' };
  expect([tap(2000, mouse), tap(2100, mouse), tap(2150), tap(2200, mouse), tap(2250)]).toEqual([
    1, 1, 1, 1, 1,
  ]);
  expect([tap(3000), tap(3100, { detail: 0 }), tap(3200, { detail: 5 })]).toEqual([1, 0, 2]);
});
