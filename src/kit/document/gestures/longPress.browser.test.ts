/*
 * Checks when a finger or the right mouse button raises a long press, and that a used press makes
 * no tap. What the paragraph hears goes into one list in order: the position for a long press, and
 * the event's name for the others.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import './longPress';
import { type Point, touch } from './touchFixture';

const point: Point = [100, 300];
const heard: unknown[] = [];

beforeEach(() => {
  // With just these two held, the wait of 500 ms passes only when a test advances it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  heard.length = 0;
  document.body.innerHTML = '<p id="order" style="height: 600px; touch-action: none">Order</p>';
  const order = document.querySelector('#order') as HTMLElement;
  for (const type of ['touchend', 'click']) order.addEventListener(type, () => heard.push(type));
  order.addEventListener('longpress', (event) => {
    heard.push(Math.round(event.detail.clientX));
    // This marks the press as used, so the touchend is prevented and no click follows.
    event.preventDefault();
  });
});
afterEach(() => {
  vi.useRealTimers();
});

it('a resting finger is told once, and makes no tap', async () => {
  await touch('touchStart', point);
  vi.advanceTimersByTime(499);
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1000);
  await touch('touchEnd');
  await touch('touchStart', point);
  await touch('touchEnd');
  vi.useRealTimers();
  // The first touchend belongs to the long press and has no click. The short tap after it has one.
  await vi.waitFor(() => expect(heard).toEqual([100, 'touchend', 'touchend', 'click']));
});

it('a moving finger or a second one is no press', async () => {
  await touch('touchStart', point);
  // The finger moves 30 pixels, more than the 10 allowed for a resting one, which clears the
  // timer.
  await touch('touchMove', [100, 330]);
  vi.advanceTimersByTime(1000);
  await touch('touchEnd');
  await touch('touchStart', point);
  await touch('touchStart', point, [200, 300]);
  vi.advanceTimersByTime(1000);
  await touch('touchEnd');
  expect(heard).not.toContain(100);
});

it('the right button of a mouse does the same at once', () => {
  const order = document.querySelector('#order') as HTMLElement;
  const press = { clientX: 40, bubbles: true, pointerType: 'mouse' };
  order.dispatchEvent(new PointerEvent('contextmenu', press));
  // A mouse press is not held back as a repeat, as one by touch would be, so both are told.
  order.dispatchEvent(new PointerEvent('contextmenu', press));
  expect(heard).toEqual([40, 40]);
});
