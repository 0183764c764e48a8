/*
 * Checks which columns, rows, titles and totals printedList gives for each type of view, and how
 * printRequest rewrites the request of a list. The helper print lays the fields of a test's view
 * over a default view, so a test names only what differs. The bundle added here serves all tests.
 */
import { expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Column, DataType, ViewMetadata } from '#workspace/widgets/viewRecords';
import { printedList } from './printedList';
import { printRequest } from './printRequest';

// There is no text for AMT, so its title falls back to the bare key.
VRB.addBundle('orders', { LBL_NO: 'Number', LBL_CITY: 'Town', LBL_ORDERS: 'My orders' });

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: DataType = 'string', more = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  ...more,
});

/**
 * The order of the states in their array sets the order of the printed columns; printedList does
 * not read the position, which is the same in each.
 */
const state = (_id: string, _hidden: 'Y' | 'N' = 'N') => ({
  _id,
  _hidden,
  _dataindex: _id,
  _position: 1,
});

/**
 * The total differs from the number of records in these tests, which shows whether it was taken
 * from the answer or counted. The word 'today' cannot be read as a date and prints unchanged.
 */
const additionalData = { TOTAL_NUM_RECORDS: '7', LAST_UPDATED_DT_TM: 'today' };

function print(view: ViewMetadata, records: object[], states = [state('CITY'), state('AMT', 'Y')]) {
  const VIEW_MD: ViewMetadata = {
    VIEW_ID: 'V1',
    FLD_BUNDLE_KEY: 'orders',
    FLD_COLUMN_LIST: [
      column('CONTEXT'),
      column('NO'),
      column('SECRET', 'string', { FLD_HIDDEN_IND: 'Y' }),
      column('AMT', 'float'),
      column('CITY'),
    ],
    ...view,
  };
  // The title comes from the entry that matches viewId, while its text is looked up in the bundle
  // of VIEW_MD.
  const VIEWS_LIST = [{ VIEW_ID: 'V2', VIEW_DISPLAY_NM: 'LBL_ORDERS' }];
  const answer = { records: records as Record<string, unknown>[], additionalData };
  return printedList({ md: { VIEW_MD, VIEWS_LIST }, viewId: 'V2', states }, answer);
}

const records = [{ CONTEXT: 1, NO: 'N-1', SECRET: 's', AMT: '5', CITY: '<i>Pune</i>' }];

it('a table prints as the user has arranged it, without what no user sees', () => {
  // CONTEXT and SECRET are left out for every user, and AMT because the user hid it. NO has no
  // state, yet it still prints, after the arranged columns.
  expect(print({ FLD_VIEW_TYPE: 'CLASSIC_GRID' }, records)).toEqual({
    title: 'My orders',
    information: ['Report generated on : today', 'Total Number of records : 7'],
    table: {
      columns: [
        { title: 'Town', isAtEnd: false },
        { title: 'Number', isAtEnd: false },
      ],
      rows: [['<i>Pune</i>', 'N-1']],
    },
  });
});

it('a paging list prints its hidden columns, which it shows below the rows', () => {
  const { table } = print({ FLD_VIEW_TYPE: 'PAGING' }, records);
  // The user's hidden AMT now appears, in the place that its state gives it.
  expect(table.rows).toEqual([['<i>Pune</i>', '5.00', 'N-1']]);
});

it.each([
  ['their own names', ['NO', 'AMT']],
  ['the names of the columns', [null, undefined]],
])('properties print with %s', (_, names) => {
  // Without names, the position picks the column: the second record takes AMT, a float, so '5'
  // becomes '5.00'. The rows must therefore be the same in both cases.
  const properties = ['N-1', '5'].map((VALUE, index) => ({ PARTICULARS: names[index], VALUE }));
  const FLD_COLUMN_LIST = [column('NO'), column('AMT', 'float')];
  const view: ViewMetadata = { FLD_VIEW_TYPE: 'PROPERTY', FLD_COLUMN_LIST };
  const { information, table } = print(view, properties);
  // Only the time of the report is left, as a list of properties has no total.
  expect(information).toHaveLength(1);
  expect(table.rows).toEqual([
    ['Number', 'N-1'],
    ['AMT', '5.00'],
  ]);
});

it('a tree prints one row for each of its nodes', () => {
  const leaf = { id: '2', data: { NO: 'N-2' }, children: null };
  const root = { id: '1', data: { NO: 'N-1' }, children: [leaf] };
  const { information, table } = print({ FLD_VIEW_TYPE: 'TREE', FLD_COLUMN_LIST: [column('NO')] }, [
    root,
  ]);
  // The nodes are counted, although the answer says 7.
  expect(information[1]).toBe('Total Number of records : 2');
  expect(table.rows).toEqual([['N-1'], ['N-2']]);
});

it('a print asks for all rows with the filters and the order of the list, not for its groups', () => {
  const order = { sort: 'NO', dir: 'DESC', FILTER1_FIELD: 'CITY' };
  const page = { start: 45, limit: 45, INPUT_ACTION: 'INIT_DATA_ACTION' };
  const groups = { DATA_REQ_TYPE: 'GRPDATA', GROUP_FILTERS: '' };
  const all = { start: 0, limit: 1000 };
  expect(printRequest({ ...order, ...page, ...groups })).toEqual({
    ...order,
    ...all,
    INPUT_ACTION: 'PRINT_ACTION',
  });
  // This action must survive, while start and limit are still set for all rows.
  const drillDown = { INPUT_ACTION: 'DRILL_DOWN_INVST_SMY' };
  expect(printRequest(drillDown)).toEqual({ ...drillDown, ...all });
});
