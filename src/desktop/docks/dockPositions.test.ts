/*
 * Checks with worked numbers where dockPositions places the items, at rest and under a pointer,
 * and the strip around them.
 */
import { expect, test } from 'vitest';
import { type DockSizes, positionsAtRest, positionsUnder, stripPosition } from './dockPositions';

const sizes: DockSizes = {
  itemWidth: 40,
  catalogWidth: 900,
  curveHeight: 60,
  threshHold: 8,
  defaultPadding: 10,
  vicinity: 100,
  zoom: true,
  hAlign: 'center',
  padding: 0,
};

test('many items stand on an arch across the whole width, and a few in a row', () => {
  const positions = positionsAtRest(10, sizes);
  // The gap is (900 - 400) / 9, rounded to 56, so the starts are 96 apart. The arch rises by 20 /
  // 5 = 4 for each item.
  expect(positions.map(({ start }) => start)).toEqual([
    0, 96, 192, 288, 384, 480, 576, 672, 768, 864,
  ]);
  expect(positions.map(({ top }) => top)).toEqual([20, 16, 12, 8, 4, 4, 8, 12, 16, 20]);
  expect(stripPosition(positions, sizes)).toEqual({ start: 20, width: 900 });
  expect(positionsAtRest(3, sizes)).toEqual([
    { start: 0, top: 20, width: 40 },
    { start: 50, top: 20, width: 40 },
    { start: 100, top: 20, width: 40 },
  ]);
  // Here the gap is divided by count - 1 = 0, and the start falls back to the padding.
  expect(positionsAtRest(1, { ...sizes, threshHold: 0 })[0]?.start).toBe(0);
  // Without items, the spread of 900 is divided by 1 instead of 0: -900 + 20.
  expect(stripPosition([], { ...sizes, hAlign: 'left' })).toEqual({ start: -880, width: 900 });
});

test('a straight row keeps away from the ends of its strip', () => {
  const straight = { ...sizes, curveHeight: 44, padding: 20, rowHeight: 36 };
  const positions = positionsAtRest(10, straight);
  // The gap is (900 - 40 - 400) / 9, rounded to 51.
  expect(positions.map(({ start }) => start)).toEqual([
    20, 111, 202, 293, 384, 475, 566, 657, 748, 839,
  ]);
  expect(new Set(positions.map(({ top }) => top))).toEqual(new Set([8]));
  expect(positionsAtRest(1, { ...straight, threshHold: 0 })[0]?.start).toBe(20);
});

test.each([
  ['left', 0],
  ['center', 320],
  ['right', 600],
])('with %s, items grow near the pointer and push on those behind them', (hAlign, before) => {
  const aligned = { ...sizes, hAlign };
  const positions = positionsUnder({ start: before + 3 * 40, top: 0 }, 880, 7, aligned);
  // The pointer is on the fourth item, which doubles. The next ones are 20, 60 and 100 away and
  // grow by 32, 16 and 0.
  expect(positions.map(({ width }) => width)).toEqual([40, 56, 72, 80, 72, 56, 40]);
  expect(positions.map(({ start }) => start)).toEqual([0, 50, 116, 198, 288, 370, 436]);
  expect(positions.map(({ top }) => top)).toEqual([20, 4, -12, -20, -12, 4, 20]);
});
