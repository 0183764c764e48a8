/*
 * Sends touches to a paragraph and records in `heard` either the x position of a `longpress` or
 * the word "click", so that one array shows which of them came, how often and in what order.
 */
import { beforeEach, expect, it } from 'vitest';
import './longPress';
import { type Point, touch } from './touchFixture';

const place: Point = [100, 300];
const heard: unknown[] = [];

const rest = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

beforeEach(() => {
  heard.length = 0;
  // Without `touch-action: none` the browser could take the moving finger for scrolling and cancel
  // the touch.
  document.body.innerHTML = '<p id="order" style="height: 600px; touch-action: none">Order</p>';
  const order = document.querySelector('#order') as HTMLElement;
  order.addEventListener('click', () => heard.push('click'));
  order.addEventListener('longpress', (event) => {
    heard.push(Math.round(event.detail.clientX));
    event.preventDefault();
  });
});

it('a resting finger is told once, and makes no tap', async () => {
  await touch('touchStart', place);
  await rest(700);
  await touch('touchEnd');
  // A click would follow shortly after the finger lifts, so the test waits before it states that
  // there was none.
  await rest(100);
  expect(heard).toEqual([100]);
  await touch('touchStart', place);
  await touch('touchEnd');
  await rest(100);
  expect(heard).toEqual([100, 'click']);
});

it('a moving finger or a second one is no press', async () => {
  await touch('touchStart', place);
  await touch('touchMove', [100, 330]);
  await rest(700);
  await touch('touchEnd');
  await touch('touchStart', place);
  await touch('touchStart', place, [200, 300]);
  await rest(700);
  await touch('touchEnd');
  expect(heard).toEqual([]);
});

it('the right button of a mouse does the same at once', () => {
  const order = document.querySelector('#order') as HTMLElement;
  const press = { clientX: 40, bubbles: true, pointerType: 'mouse' };
  // No waiting is needed here: each `contextmenu` event has led to its `longpress` by the time
  // `dispatchEvent` returns.
  order.dispatchEvent(new PointerEvent('contextmenu', press));
  order.dispatchEvent(new PointerEvent('contextmenu', press));
  expect(heard).toEqual([40, 40]);
});
