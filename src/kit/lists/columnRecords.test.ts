/*
 * Checks the titles and hidden marks that columns get from a view's metadata, and the sort order
 * that a view asks the server for.
 */
import { afterEach, expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Column } from '#workspace/widgets/viewRecords';
import { columnRecords, requestedOrder } from './columnRecords';

const column = (FLD_COLUMN_ID: string, fields: Partial<Column> = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  ...fields,
});

// The bundle outlives a test, so its texts are emptied for the next one.
afterEach(() => VRB.addBundle('payments', {}));

it('a column is called by its label, else by the text of its key, else by the key', () => {
  // "NO" has both texts and takes the one with the prefix, "CITY" has only the plain one, and
  // "AMT" has neither.
  VRB.addBundle('payments', { LBL_NO: 'Number', NO: 'No', CITY: 'City' });
  const FLD_COLUMN_LIST = [column('NO'), column('CITY'), column('AMT', { FLD_HIDDEN_IND: 'Y' })];
  const records = columnRecords({ FLD_BUNDLE_KEY: 'payments', FLD_COLUMN_LIST });
  expect(records.map(({ LIST_DATA, HIDDEN_IND }) => [LIST_DATA, HIDDEN_IND])).toEqual([
    ['Number', 'N'],
    ['City', 'N'],
    ['AMT', 'Y'],
  ]);
});

const first = { FLD_SORT_POSITION: '1' };

// The position is compared as text, so the number 1 asks for no order.
it.each<[Partial<Column>, object]>([
  [{}, {}],
  [{ FLD_SORT_POSITION: 1 as never }, {}],
  [first, { sort: 'NO' }],
  [
    { ...first, FLD_SORT_ORDER: 'DESC' },
    { sort: 'NO', dir: 'DESC' },
  ],
])('a column with %j asks for the order %j', (fields, order) => {
  expect(requestedOrder({ FLD_COLUMN_LIST: [column('NO', fields)] })).toEqual(order);
});
