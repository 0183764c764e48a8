/*
 * Checks the path from a layout's shares to grid cells, and the two ways to place widgets:
 * balanced over named sides, or by cell number.
 */
import { expect, it } from 'vitest';
import { cellAt, proportionsOf, SideBalance, sidesOf } from './columns';
import { percentageToCell } from './gridCells';

it.each([
  ['STACK', undefined, [12]],
  ['TWO-COLUMN', '30,70', [4, 8]],
  ['TWO-COLUMN', '70,30', [9, 3]],
  ['TWO-COLUMN', '100', [6, 6]],
  ['THREE-COLUMN', '', [4, 4, 4]],
  ['N-COLUMN', '25,25,50', [3, 3, 6]],
  ['N-COLUMN', '', [12]],
])('%s with the shares %j has the cells %j', (layout, shares, cells) => {
  expect(percentageToCell(proportionsOf(layout, shares))).toEqual(cells);
});

// In the first case, LEFT leaves center and right tied at none, so right is filled before center.
// Then all have one, and right is next again.
it.each([
  ['THREE-COLUMN', ['LEFT', '', '', ''], 'left right center right'],
  ['THREE-COLUMN', ['RIGHT', 'RIGHT', '', '', ''], 'right right center left center'],
  ['TWO-COLUMN', ['', 'CENTER', '', ''], 'left right left right'],
  ['STACK', ['RIGHT', ''], 'left left'],
])('%s balances widgets that ask for %j', (layout, wanted, sides) => {
  const balance = new SideBalance(sidesOf(layout) ?? []);
  expect(wanted.map((position) => balance.take(position)).join(' ')).toBe(sides);
});

it('widgets go round through numbered cells', () => {
  // Cell numbers count from 1, so "4" wraps to index 0, and "0" to the last.
  const positions = ['1', '3', '4', '0', '-1', '1.5', undefined];
  expect(positions.map((position) => cellAt(position, 3))).toEqual([0, 2, 0, 2, 0, 0, 0]);
});
