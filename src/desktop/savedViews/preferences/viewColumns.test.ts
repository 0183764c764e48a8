/*
 * Checks how a view's column records become the boxes, the order, the grouping and the sort of the
 * preferences window, and which views it offers. The tests share one invoice view; where one needs
 * other fields, it spreads the view into a new object, so the shared one stays unchanged.
 */
import { expect, test } from 'vitest';
import { isSystemView } from '#kit/views/savedViews/systemView';
import { addInvoiceTexts, invoiceColumns, invoiceView, invoiceViews } from './editedFixture';
import { viewChoices } from './viewChoices';
import { columnBoxes, groupingColumns, orderedColumns, sortOf, viewColumns } from './viewColumns';

// Labels fall back to the plain key without a text, so the texts come before the tests.
addInvoiceTexts();
const view = invoiceView();

/** Writes boxes as texts, with "+" before a ticked one and "!" after one that can't be changed. */
const boxesOf = (fields = {}) =>
  columnBoxes(viewColumns({ ...view, ...fields }), view)
    .filter(({ hidden }) => !hidden)
    .map(({ id, checked, disabled }) => `${checked ? '+' : ''}${id}${disabled ? '!' : ''}`);

test('each column that is not secret has a box', () => {
  const shown = '+NUMBER! +CITY +ACC_GR_NAME +STATE ACCT_NBR +NET +TOTAL_AMT +DUE_DT +EQUIV';
  expect(boxesOf()).toEqual(shown.split(' '));
});

test('records in groups by account say of which day they are', () => {
  // Grouping by ACCT_NBR alone reveals the day's box, ticked and locked, which boxesOf otherwise
  // filters out as hidden.
  const FLD_COLUMN_LIST = invoiceColumns.map((column) =>
    column.FLD_COLUMN_ID === 'ACCT_NBR' ? { ...column, FLD_GROUPED_IND: 'Y' } : column,
  );
  expect(boxesOf({ FLD_COLUMN_LIST })).toContain('+PRIOR_DAY_EOD_DATE!');
});

test('a header above other columns keeps its position while it is hidden', () => {
  const FLD_COLUMN_LIST = invoiceColumns.map((column) =>
    column.FLD_COLUMN_ID === 'TOTAL_AMT' ? { ...column, PARENT_ID: 'CITY' } : column,
  );
  const columns = viewColumns({ ...view, FLD_COLUMN_LIST, FLD_GROUP_HEADER_REQD: 'Y' });
  // viewColumns has already marked CITY as a heading, so the plain view is enough here, where it
  // only serves labels.
  const box = columnBoxes(columns, view).find(({ id }) => id === 'CITY');
  expect(box).toMatchObject({ checked: true, hidden: true });
  expect(orderedColumns(columns).map(({ key }) => key)).not.toContain('CITY');
});

test('the list for the order has the shown columns without a fixed position, by their whole keys', () => {
  // DUE_DT has a ticked box but a fixed position, so it is missing. NET_PLUS keeps the ending that
  // its box id drops.
  expect(orderedColumns(viewColumns(view)).map(({ key, label }) => `${key}: ${label}`)).toEqual([
    'CITY: City',
    'ACC_GR_NAME: Account group',
    'STATE: State',
    'NET_PLUS: Net amount',
    'TOTAL_AMT: Total',
    'EQUIV: In your currency',
  ]);
});

test('the view may name further columns that group the records', () => {
  const columns = viewColumns({ ...view, FLD_GROUPING_COLUMNS: ['CITY', 'DUE_DT'] });
  // A column without its own position takes its index in the view's list plus one, so DUE_DT would
  // get 2. Equal positions keep the column order.
  const keys = groupingColumns(columns).map((entries) => entries.map(({ key }) => key));
  expect(keys).toEqual([['ACCT_NBR'], ['CITY', 'STATE', 'ACC_GR_NAME', 'DUE_DT']]);
});

test('the last sorted column counts, unless users never see it', () => {
  const sorted = invoiceColumns.map((column) => ({ ...column, FLD_SORT_ORDER: 'ASC' as const }));
  // With a direction on every column, the last one that is sortable and not hidden wins.
  const { key, direction } = sortOf(viewColumns({ ...view, FLD_COLUMN_LIST: sorted })) ?? {};
  expect([key, direction]).toEqual(['EQUIV', 'ASC']);
  expect(sortOf([])).toBeUndefined();
});

test('the user finds the way back from a view to the one of the system', () => {
  // Only VIEW_ID differs, so SYSTEM_VIEW_ID still leads back to the system's view.
  const own = { ...view, VIEW_ID: 'V2' };
  const choices = [
    { key: 'V1', label: 'Invoices' },
    { key: 'V2', label: 'My invoices' },
  ];
  expect(viewChoices(invoiceViews, own)).toEqual(choices);
  expect([isSystemView(invoiceViews, own), isSystemView(invoiceViews, view)]).toEqual([
    false,
    true,
  ]);
});
