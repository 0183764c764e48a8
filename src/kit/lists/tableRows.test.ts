/*
 * Checks the way from a record to the cells of its table row, together with grouping, selection
 * and column order. The cells come from the real chain of columnStates, headerEntries and
 * tableRows, so a change in one of these can show here. The later tests call their functions
 * directly with small lists.
 */
import { expect, it } from 'vitest';
import type { DataType } from '#workspace/widgets/viewRecords';
import { columnStates, inOrder } from './columns';
import { headerEntries } from './headers';
import { groupRecords } from './recordGroups';
import { withCell, withoutCell, withoutRow, withRow } from './selection';
import { tableRows } from './tableRows';

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: DataType, more = {}) => ({
  FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_PRIORITY: '2',
  ...more,
});

/**
 * The record is spread after REC_CURR, so it could replace the index 4, which ends the key of each
 * cell. A and B form the primary key.
 */
function cellsOf(record: object, ...columns: ReturnType<typeof column>[]) {
  const states = columnStates(columns);
  const headers = headerEntries({ view: {}, columns, states, additionalData: {} });
  const source = { columns: headers, primaryKey: ['A', 'B'], uniqueKeyOf: () => 'key' };
  return tableRows([{ REC_CURR: 4, ...record }], source)[0] ?? [];
}

it.each([
  ['a text', 'string', '<i>', {}, '<i>', '<i>'],
  ['an amount in its own currency', 'amount', '5', { LINKED_SOURCE_CCY: 'CCY' }, '5.00', '5.00'],
  [
    'a link',
    'string',
    '<i>',
    { FLD_DD_REQ_IND: 'Y' },
    '<a href="#" data-drilldown="true">&lt;i&gt;</a>',
    '<i>',
  ],
  ['no link without a value', 'int', '', { FLD_DD_REQ_IND: 'Y' }, '', ''],
  ['a box', 'boolcheck', 'true', {}, '<input type="checkbox" data-boolcheck="true" checked>', ''],
])('shows %s', (_, type, value, more, shown, title) => {
  const [cell] = cellsOf({ A: value, CCY: 'USD' }, column('A', type as DataType, more));
  expect(String(cell?.rowValue)).toBe(shown);
  expect(cell?.title).toBe(title);
});

it('gives the position, the keys and the look of a value', () => {
  const record = { A: '1', C: '2', D: '05/06/2026', HIGHTLIGHT: 'late' };
  const hidden = { FLD_VISIBLE_IND: 'N' };
  const columns = [column('A|B', 'string', hidden), column('C', 'float'), column('D', 'date')];
  const cells = cellsOf(record, ...columns);
  expect(cells.map(({ key, cssClass }) => [key, cssClass])).toEqual([
    ['A|B|4', 'hidden-xs hidden late'],
    ['C|4', 'hidden-xs text-right late'],
    ['D|4', 'hidden-xs text-nowrap late'],
  ]);
  // The record has no B, and primaryKeyOf leaves out empty values, so the key is "1" without a
  // trailing separator.
  expect(cells[0]).toMatchObject({ uniqueRecKey: 'key', primaryKey: '1', rowIndex: 4 });
});

it('groups by one value, then by the next, with whole numbers first', () => {
  const records = [
    { CITY: 'Pune', SIZE: '10' },
    { CITY: '__proto__', SIZE: 'big' },
    { CITY: 'Pune', SIZE: '2' },
  ];
  // Assigned to a plain object, the key "__proto__" would set its prototype and add no group. The
  // sizes arrive as 10, then 2, and must come out in ascending order.
  const groups = groupRecords(records, [({ CITY }) => CITY, ({ SIZE }) => SIZE]);
  const titles = groups.map(({ title, groups: inner }) => [title, inner?.map((one) => one.title)]);
  expect(titles).toEqual([
    ['Pune', ['2', '10']],
    ['__proto__', ['big']],
  ]);
});

it('a selection knows its rows by their index and its values by their column', () => {
  const [one, other] = [
    { rowIndex: 1, A: 'x' },
    { rowIndex: 2, A: 'x' },
  ];
  const rows = withRow(withRow([], one), other);
  // Both rows hold the same A, so only rowIndex can tell which one goes.
  expect(withoutRow(rows, one)).toEqual([other]);
  expect(withRow(rows, one, 'ROW_SINGLE')).toBe(one);
  const cells = withCell(withCell([], 'A', 'x'), 'A', 'y');
  expect(cells).toEqual([{ A: ['x', 'y'] }]);
  expect(withoutCell(cells, 'A', 'x')).toEqual([{ A: ['y'] }]);
  // A single selection drops the x and y held so far and is the bare object, not an array around
  // it.
  expect(withCell(cells, 'A', 'x', 'CELLSINGLE')).toEqual({ A: 'x' });
});

it('columns that are not on the screen follow the others', () => {
  const entries = ['A', 'B', 'C', 'D'];
  // B and D are absent from the given order and keep their own sequence behind C and A.
  expect(inOrder(entries, ['C', 'A'], (id) => id)).toEqual(['C', 'A', 'B', 'D']);
});
