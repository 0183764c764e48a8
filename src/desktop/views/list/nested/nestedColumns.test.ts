/*
 * Checks how the columns of a list are rearranged for groups, and how nested lists derive theirs
 * from that result. The columns include a hidden one and a fixed one, which are treated
 * differently from the rest.
 */
import { expect, test } from 'vitest';
import type { ListColumnSettings } from '../settings/columnSettings';
import { columnsInGroups, innerColumns, recordColumns } from './nestedColumns';

const columns: ListColumnSettings[] = [
  { id: 'CITY', xtype: 'varnelcolumn' },
  { id: 'SECRET', hidden: true },
  { id: 'TOTAL', header: 'Total', xtype: 'varnelamount' },
  { id: 'NO' },
  { id: 'DUE' },
  { id: 'CONTEXT', width: 28, fixed: true },
];

test('the column of the groups stands for those by which the list is grouped, and for the first other one', () => {
  // CITY is grouped and SECRET is hidden, so TOTAL is the first column that the group column can
  // stand for. SECRET still comes first among the others and gets 400.
  const shown = columnsInGroups(columns, ['CITY']);
  expect(shown.map(({ id, width }) => [id, width])).toEqual([
    ['expander', undefined],
    ['GRP_HEADER', 300],
    ['SECRET', 400],
    ['NO', 145],
    ['DUE', 145],
    ['CONTEXT', 28],
  ]);
  expect(shown[1]).toMatchObject({ header: 'Total', actualId: 'TOTAL' });
  expect(columnsInGroups(columns, ['CITY'], true)[3]).not.toHaveProperty('width');
});

test('nested columns stay below those of the outer list', () => {
  const shown = columnsInGroups(columns, ['CITY']);
  const widths = (nested: ListColumnSettings[]) => nested.map(({ width }) => width).slice(0, 3);
  // The expander is dropped and the group column shrinks by 20 for each level: 300 - 2 * 20 = 260.
  // recordColumns counts the group itself, so 3 levels give the same width.
  expect(widths(innerColumns(shown, 2) as ListColumnSettings[])).toEqual([260, 400, 145]);
  expect(widths(recordColumns(shown, 3) as ListColumnSettings[])).toEqual([260, 400, 145]);
  expect(recordColumns(shown, 3)[0]).toMatchObject({
    id: 'TOTAL',
    dataIndex: 'TOTAL',
    xtype: 'varnelamount',
  });
});
