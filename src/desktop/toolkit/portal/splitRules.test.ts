import { expect, it } from 'vitest';
import { barLimits, type SplitColumn, widthsAfterDrag } from './splitRules';

/** Makes columns of a text such as "495:300A 245": the width, `resizeWidth`, and a mark for an app. */
const columns = (text: string): SplitColumn[] =>
  text.split(' ').map((column) => {
    const [width, resizeWidth] = column.split(':').map(Number.parseFloat);
    return { width: width ?? 0, resizeWidth, containsAppWidget: column.endsWith('A') };
  });

it.each<[string, number, [number, number]]>([
  ['495 245 250', 0, [100, 640]],
  ['495 245 250', 1, [100, 395]],
  // If the column needs more width, it takes that from all columns behind it, but no more than they have.
  ['495:495 245 250', 0, [100, 790]],
  ['495 245:245 250', 1, [100, 395]],
  ['495:495A 245 250', 0, [495, 640]],
  ['495:495 245A 250', 0, [100, 495]],
  ['495:495A 245A 250', 0, [495, 495]],
  ['300:900A 345 345A', 0, [545, 545]],
  ['60 60 60', 0, [60, 60]],
])('in columns "%s", bar %i draws between %j', (text, bar, expected) => {
  expect(barLimits(columns(text), bar)).toEqual(expected);
});

it.each<[number, number, number[]]>([
  [0, 595, [595, 145, 250]],
  [0, 745, [745, 100, 145]],
  [0, 100, [100, 640, 250]],
  [1, 395, [495, 395, 100]],
])('column %i drawn to %i leaves the widths %j', (column, width, expected) => {
  expect(widthsAfterDrag([495, 245, 250], column, width)).toEqual(expected);
});
