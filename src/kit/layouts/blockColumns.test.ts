/*
 * Checks how a layout type and its proportion become column widths, and which column a widget's
 * position then selects. The widths are percentages.
 */
import { expect, it } from 'vitest';
import { arrangementOf, columnOf } from './blockColumns';

/**
 * Computed as the code does it, because toEqual compares numbers exactly.
 */
const third = 100 / 3;
const layoutOf = (...positions: string[]) =>
  ({ CHILD_WIDGETS: positions.map((BLOCK_POSITION) => ({ BLOCK_POSITION })) }) as never;

it.each([
  ['TWO-COLUMN', '60,40', [60, 40]],
  ['TWO-COLUMN', '60,20,20', [50, 50]],
  ['TWO-COLUMN', '60', [50, 50]],
  [' three-column', undefined, [third, third, third]],
  ['STACK', '60,40', []],
  [undefined, undefined, []],
  ['CAROUSEL', '60,40', [100]],
])('the columns of %j with the proportion %j are %j wide', (type, proportion, widths) => {
  expect(arrangementOf(type, proportion).widths).toEqual(widths);
});

// Any position other than LEFT, RIGHT or an empty one calls for a third column.
it.each([
  [['LEFT', 'CENTER', 'LEFT'], 3],
  [['LEFT', 'RIGHT', ''], 2],
  [[], 2],
])('a carousel of columns for widgets at %j has %i', (positions, count) => {
  const { widths } = arrangementOf('COLUMN-CAROUSEL', '', layoutOf(...positions));
  expect(widths).toEqual(Array(count).fill(100));
});

it('a widget stands in the column that it names, else in the first', () => {
  const positions = ['LEFT', 'CENTER', 'RIGHT', 'TOP'];
  // With two columns, CENTER is not among the names, so its index of -1 is raised to 0.
  expect(positions.map((position) => columnOf(position, 2))).toEqual([0, 0, 1, 0]);
  expect(positions.map((position) => columnOf(position, 3))).toEqual([0, 1, 2, 0]);
});
