/*
 * Sends touches through the browser and collects the swipes that reach the body, each with its
 * direction, target and starting point. The list is emptied before each test, while the page and
 * the listeners are set up once.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import './gestures';
import { type Point, swipe, touch } from './touchFixture';

const swipes: unknown[] = [];

beforeAll(() => {
  document.body.innerHTML = '<p id="list" style="height: 600px; touch-action: none">Orders</p>';
  for (const type of ['swipeleft', 'swiperight'] as const) {
    // The listeners sit on the body, so they survive when a later test replaces its content.
    document.body.addEventListener(type, ({ target, detail }) => {
      swipes.push([type, (target as Element).id, Math.round(detail.startX)]);
    });
  }
});

beforeEach(() => {
  swipes.length = 0;
});

// A way must be longer than 30 pixels sideways and stay under 75 up or down: 25 pixels are too
// short, and a way 100 pixels down is too steep.
it.each<[string, Point, Point, unknown[]]>([
  ['to the right', [15, 300], [120, 310], [['swiperight', 'list', 15]]],
  ['to the left', [300, 300], [200, 290], [['swipeleft', 'list', 300]]],
  ['too short', [100, 300], [125, 300], []],
  ['too steep', [100, 300], [200, 400], []],
])('a way %s', async (_, from, to, expected) => {
  await swipe(from, to);
  expect(swipes).toEqual(expected);
});

it('two fingers make no swipe', async () => {
  await touch('touchStart', [100, 300]);
  // The second touchstart has two touches, which discards the start that the first one noted.
  await touch('touchStart', [100, 300], [100, 400]);
  await touch('touchMove', [200, 300], [200, 400]);
  await touch('touchEnd');
  expect(swipes).toEqual([]);
});

it('a way over a wide table scrolls it, and only one from the edge of the screen is a swipe, too', async () => {
  document.body.innerHTML =
    '<div style="overflow-x: auto"><p id="table" style="width: 3000px; height: 600px">Orders</p></div>';
  const table = document.querySelector('div') as HTMLElement;
  for (const [startX, expected] of [
    [300, []],
    [innerWidth - 10, ['swipeleft']],
  ] as const) {
    const before = table.scrollLeft;
    await swipe([startX, 300], [startX - 20, 300], [startX - 90, 300], [startX - 160, 300]);
    expect(table.scrollLeft).toBeGreaterThan(before);
    // Taking the swipes out leaves the list empty for the next round.
    expect(swipes.splice(0).map((swipe) => (swipe as string[])[0])).toEqual(expected);
  }
});

// The way of 150 pixels would be long enough, but it starts on a slider and away from the edge.
it('a way on a slider is none over the page', async () => {
  document.body.innerHTML =
    '<div class="vq-slider"><p style="height: 600px; touch-action: none">Price</p></div>';
  await swipe([100, 300], [250, 300]);
  expect(swipes).toEqual([]);
});
