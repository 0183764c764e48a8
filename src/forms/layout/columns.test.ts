import { expect, test } from 'vitest';
import { gridCells } from './columns';

/** A number is a field with that many columns, and "|" is an empty row. */
const itemOf = (sign: string) => (sign === '|' ? { xtype: 'wux-rowclear' } : { colSpan: sign });

test.each([
  [3, '1 | 1', '0+1 1+2 0+1'],
  [3, '1 1 2 1', '0+1 1+1 0+2 2+1'],
  [2, '1 1 | 1', '0+1 1+1 0+2 0+1'],
  [2, '5 x 0', '0+2 0+1 1+1'],
  [1, '2 | 1', '0+1 0+1 0+1'],
])('in %i columns the items "%s" stand at %s', (count, signs, expected) => {
  const cells = gridCells(signs.split(' ').map(itemOf), count);
  expect(cells.map(({ column, span }) => `${column}+${span}`).join(' ')).toBe(expected);
});
