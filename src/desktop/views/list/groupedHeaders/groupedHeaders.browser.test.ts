/*
 * Checks how flat records become headers over columns, first by the ids returned and then in a
 * drawn grid. The records are shared by the calls, which change them: children are attached, texts
 * replace keys, and the order changes.
 */
import { expect, test } from 'vitest';
import { ColumnModel } from '../../../toolkit/grid/columnModel';
import { openGrid } from '../../../toolkit/grid/gridFixture';
import { GroupHeaderGrid } from './groupHeaderGrid';
import { type GroupedHeader, groupingHeaderModel } from './groupingHeaderModel';

const record = (id: string, parentId = ''): GroupedHeader => ({ id, header: id, parentId });
const idsOf = (records: { id: string }[]) => records.map(({ id }) => id).join(' ');

test.each([
  ['A G g1 g2 B', 'A G B', 'A g1 g2 B', 'A G B g1 g2'],
  ['g1 A G g2', 'A G', 'A g1 g2', 'A G g1 g2'],
  ['A x1 B', 'A B', 'A B', 'A B x1'],
])('the headers %s have %s above and the columns %s below', (given, upper, leaves, rest) => {
  // An id of two letters gets the first one as its parent in upper case: g1 belongs to G. A single
  // letter has no parent.
  const records = given.split(' ').map((id) => record(id, id[1] && id[0]?.toUpperCase()));
  expect(idsOf(groupingHeaderModel.getGroupingHeaderModel(records))).toBe(upper);
  expect(idsOf(groupingHeaderModel.updateColumnModel(records))).toBe(leaves);
  // The given list itself is reordered. x1, whose parent X isn't there, is in neither result but
  // still moves to the end.
  expect(idsOf(records)).toBe(rest);
});

test('a script puts a header over several columns of its grid, and moves it', () => {
  const records = [record('SUMS'), record('NO', 'SUMS'), record('AMT', 'SUMS'), record('CITY')];
  // There is no text for CITY, so its column keeps the header it was made with.
  const texts = { LBL_SUMS: 'Order &amp; sum', LBL_NO: 'Order', LBL_AMT: 'Sum' };
  const grpColumns = groupingHeaderModel.getGroupingHeaderModel(records);
  const grpLookup = groupingHeaderModel.getGroupingHeaderLookup(texts, records);
  const columns = groupingHeaderModel
    .updateColumnModel(records)
    .map(({ id }) => ({ id, dataIndex: id, header: id }));
  const cm = Object.assign(new ColumnModel(columns), { grpColumns, grpLookup });
  const grid = openGrid({ cm, plugins: [new GroupHeaderGrid()] });
  const lines = () =>
    [...grid.element.querySelectorAll('thead tr')].map((line) =>
      [...line.querySelectorAll('.x-grid3-hd-inner')].map(({ textContent }) => textContent),
    );
  expect(lines()).toEqual([
    ['Order & sum', 'CITY'],
    ['Order', 'Sum'],
  ]);
  // The columns are NO, AMT and CITY, and the first two share the upper header 0.
  expect([0, 1, 2].map((at) => groupingHeaderModel.getGroupHeaderIndex(at, cm))).toEqual([0, 0, 1]);
  groupingHeaderModel.moveGrpClmHeader(0, 1, cm);
  expect([idsOf(cm.columns), lines()[0]]).toEqual(['CITY NO AMT', ['CITY', 'Order & sum']]);
  grid.destroy();
});
