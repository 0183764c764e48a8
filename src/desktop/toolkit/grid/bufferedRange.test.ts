import { expect, test } from 'vitest';
import { bufferStart, isHeld, isNearEdge, rowsInSight } from './bufferedRange';

test.each([
  [55, 100, { count: 2, partial: 0 }],
  [60, 100, { count: 3, partial: 1 }],
  [60, 2, { count: 2, partial: 0 }],
  [10, 100, { count: 1, partial: 0 }],
])('in %i pixels, rows of 25 out of %i show as %o', (height, total, shown) => {
  expect(rowsInSight({ height, rowHeight: 25, total })).toMatchObject(shown);
});

test.each([
  [70, 10, { count: 3, partial: 0, clippedHeight: 5 }],
  [75, 10, { count: 3, partial: 0, clippedHeight: 0 }],
  [70, 2, { count: 2, partial: 0, clippedHeight: 0 }],
])(
  'in %i pixels, a row that shows in part counts among %i as a whole one',
  (height, total, shown) => {
    expect(rowsInSight({ height, rowHeight: 25, total, syncRowHeight: true })).toEqual(shown);
  },
);

test.each([
  ['the first rows', 0, 10_000, 0],
  ['rows in the middle', 5000, 10_000, 4985],
  ['the last rows', 9985, 10_000, 9955],
  ['a short list', 5, 30, 0],
])('a buffer for %s has them in its middle', (_, start, total, first) => {
  expect(bufferStart({ start, end: start + 15 }, 45, total)).toBe(first);
});

test('a buffer has the rows in sight when only those are missing that the list lacks', () => {
  const buffer = { start: 55, end: 100 };
  expect(isHeld({ start: 90, end: 105 }, buffer, 100)).toBe(true);
  expect(isHeld({ start: 90, end: 105 }, buffer, 101)).toBe(false);
  expect(isHeld({ start: 54, end: 69 }, buffer, 100)).toBe(false);
});

test.each([
  ['down in the middle', 110, 109, false],
  ['down near the end', 121, 120, true],
  ['up near the end', 121, 122, false],
  ['up near the start', 109, 110, true],
  ['nowhere', 121, 121, false],
])('the next buffer is due after a move %s: %i from %i', (_, start, previous, isDue) => {
  const move = { previous, nearLimit: 10, buffer: { start: 100, end: 145 } };
  const rows = { start, end: start + 15 };
  expect(isNearEdge({ ...move, rows, total: 10_000 })).toBe(isDue);
});

test.each([
  [{ start: 0, end: 45 }, 5, 6],
  [{ start: 55, end: 100 }, 85, 84],
])('nothing lies beyond the edge of the list: %o', (buffer, start, previous) => {
  const rows = { start, end: start + 15 };
  expect(isNearEdge({ rows, previous, buffer, nearLimit: 10, total: 100 })).toBe(false);
});
