/*
 * Checks two calculations that need no browser: the cells that table items take, written as
 * "column,row", and the size that an anchor text makes of a given one.
 */
import { expect, test } from 'vitest';
import { parseAnchor } from './anchors';
import { type CellSpans, placeCells } from './cellAreas';

test.each<[string, number | undefined, CellSpans[], string]>([
  ['the third item begins a row', 2, [{}, {}, {}], '0,0 1,0 0,1'],
  ['a wide one is passed', 3, [{ colspan: '2' }, {}, {}], '0,0 2,0 0,1'],
  ['a high one is passed', 2, [{ rowspan: 2 }, {}, {}, {}], '0,0 1,0 1,1 0,2'],
  ['an empty row ends its row', 3, [{}, { colspan: 100 }, {}], '0,0 1,0 0,1'],
  ['all stand in one row', undefined, [{}, {}, {}], '0,0 1,0 2,0'],
])('in a table, %s', (_, columns, items, expected) => {
  const areas = placeCells(items, columns);
  expect(areas.map(({ column, row }) => `${column},${row}`).join(' ')).toBe(expected);
});

// Half of 501 is 250.5, which is expected rounded down. "Right" leaves 501 - (40 - 10) = 471.
test.each([
  ['100%', 501],
  ['50%', 250],
  ['-20', 481],
  ['Right', 471],
  ['none', false],
  ['', false],
  ['auto', false],
])('the anchor "%s" makes %s of 501 pixels', (anchor, size) => {
  // Texts without a size give false, whether or not parseAnchor returns a function for them.
  const sizeOf = parseAnchor(anchor, 10, 40) || (() => false);
  expect(sizeOf(501)).toBe(size);
});
