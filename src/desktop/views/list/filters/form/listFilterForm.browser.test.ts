/*
 * Opens a paging list with the two-line filter form above it, works the form as a user would, and
 * compares the requests that reach the test server with what the form and the filters of the
 * columns hold. Each test starts with a newly opened list. Afterwards the list is destroyed and
 * the stored state cleared, so that no filter reaches the next test.
 */
import '../../../../controls/columns/columns';
import '../../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { DataType } from '#workspace/widgets/viewRecords';
import { stateStore } from '../../../../toolkit/state/stateStore';
import '../../paging/pagingGrid';
import { openList } from '../../panel/listFixture';
import { askTestServer, testServer } from '../../panel/testServer';

askTestServer();

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: DataType, more = {}) =>
  ({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_FILTER_ENABLE_IND: 'Y', ...more }) as const;

/**
 * Four of the six are offered in the form: NOTE is hidden, and PLAIN has filtering turned off.
 */
const columns = [
  column('CITY', 'string'),
  column('AMT', 'float'),
  column('DUE', 'date'),
  column('EQUIV_AMT', 'float'),
  column('NOTE', 'string', { FLD_VISIBLE_IND: 'N' }),
  column('PLAIN', 'string', { FLD_FILTER_ENABLE_IND: 'N' }),
];

let opened: ReturnType<typeof openList>;
const lastSent = () => testServer.sent.at(-1) ?? {};

/** Returns the field with one of the names that business code uses. */
const field = (name: string) =>
  document.querySelector<HTMLInputElement>(`[data-item-id="${name}"] input`) as HTMLInputElement;

async function choose(name: string, option: string): Promise<void> {
  await userEvent.click(field(name));
  await page.getByRole('option', { name: option, exact: true }).click();
}

beforeEach(() => {
  VRB.addBundle('SHEET', { LBL_EQULIN_AMT_CCY: 'Own currency' });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_NUM_GT: 'above', LBL_NUM_LT: 'below' });
  testServer.records = [{ CITY: 'Pune' }];
  testServer.sent.length = 0;
  const view = { FLD_VIEW_TYPE: 'PAGING', FLD_BUNDLE_KEY: 'SHEET' } as const;
  opened = openList({ ...view, FLD_FILTER_FORM_IND: 'Y', FLD_COLUMN_LIST: columns });
});

afterEach(() => {
  opened.renderer.destroy();
  expect(document.querySelector('.vq-field')).toBeNull();
  stateStore.keys().forEach(stateStore.clear);
});

test('the list is filtered by two conditions, also on one column, and its menus show them', async () => {
  await userEvent.click(field('FILTER1_FIELD'));
  const options = page.getByRole('option').elements();
  expect(options.map(({ textContent }) => textContent)).toEqual([
    ...['CITY', 'AMT', 'DUE', 'Own currency'],
  ]);
  await page.getByRole('option', { name: 'AMT', exact: true }).click();
  await choose('FILTER1_CONSTRAINT', 'above');
  await userEvent.fill(field('FILTER1_VALUE_TXT'), '5');
  // The second line needs no choice of column, as it begins with the second one offered, which is
  // AMT. The first line begins with CITY.
  await choose('FILTER2_CONSTRAINT', 'below');
  await userEvent.fill(field('FILTER2_VALUE_TXT'), '9');
  await userEvent.keyboard('{Enter}');
  expect(lastSent()).toMatchObject({
    ...{ FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>', FILTER1_VALUE_TXT: '5' },
    ...{ FILTER2_FIELD: 'AMT', FILTER2_CONSTRAINT: '<', FILTER2_VALUE_TXT: '9', COLUMN_COUNT: 2 },
  });
  // The load must not rebuild the lines. `filterBy` notes the new filters as known before it
  // refreshes, so `showFilters` finds nothing changed and the field keeps the focus.
  expect(document.activeElement).toBe(field('FILTER2_VALUE_TXT'));
  const { gridFilter } = opened.grid;
  expect(gridFilter?.getFilter('AMT')?.getRows()).toHaveLength(2);
  // An empty value isn't a wrong one: the line then gives no condition, and the count falls from 2
  // to 1.
  await userEvent.fill(field('FILTER2_VALUE_TXT'), '');
  await page.getByRole('button', { name: 'Apply' }).click();
  expect(lastSent()).toMatchObject({ FILTER1_CONSTRAINT: '>', COLUMN_COUNT: 1 });
});

test('the form shows the filters of the columns, and leaves those that it does not show', async () => {
  const { grid } = opened;
  const row = (FLD_COLUMN_ID: string, FLD_FILTER_TYPE: string, ...FLD_FILTER_VALUES: string[]) => ({
    ...{ FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES },
  });
  const filter = grid.gridFilter?.getFilter('DUE');
  const { length } = testServer.sent;
  filter?.showRows([row('DUE', 'range', '', '01/06/2026', '30/06/2026')]);
  filter?.setActive(true);
  // This filter comes first in the list, but the form has no such column. `canShow` passes over
  // it, so DUE takes the first line.
  grid.gridFilter?.gridViewFilters.unshift(row('NOTE', 'contains', 'x'));
  grid.setFilters();
  // The list loads by itself with the changed filter.
  await expect.poll(() => testServer.sent).toHaveLength(length + 1);
  const shown = ['FILTER1_FIELD', 'FILTER1_VALUE_DATE', 'FILTER1_VALUE_DATE2'];
  expect(shown.map((name) => field(name).value)).toEqual(['DUE', '01/06/2026', '30/06/2026']);
  await choose('FILTER1_FIELD', 'CITY');
  await userEvent.fill(field('FILTER1_VALUE_TXT'), 'Pu');
  // A page of further records changes nothing in the form.
  grid.refresh();
  await userEvent.keyboard('{Enter}');
  // DUE was held by the form and is replaced by CITY. NOTE was not, so it is kept and follows the
  // form's own condition as number 2.
  expect(lastSent()).toMatchObject({ FILTER1_VALUE_TXT: 'Pu', FILTER2_FIELD: 'NOTE' });
  expect([lastSent().COLUMN_COUNT, filter?.active]).toEqual([2, false]);
});

test('a wrong value is marked, and nothing is asked for', async () => {
  const { length } = testServer.sent;
  // The line stands on AMT, which takes numbers, so its `read` gives undefined. That stops the
  // whole form, and the focus goes to the line at fault.
  await userEvent.fill(field('FILTER2_VALUE_TXT'), 'many');
  await page.getByRole('button', { name: 'Apply' }).click();
  expect(field('FILTER2_VALUE_TXT').ariaInvalid).toBe('true');
  expect([document.activeElement, testServer.sent.length]).toEqual([
    field('FILTER2_VALUE_TXT'),
    length,
  ]);
});
