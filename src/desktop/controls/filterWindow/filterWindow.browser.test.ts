/*
 * Drives the filter window and the search form in a real browser, through the header that opens
 * them. Before each test a header is opened on a view with five columns, and its refresh is
 * replaced by a stub that adds to `loads` the filters a request would carry at that moment. The
 * tests fill fields by their accessible names, press buttons, and compare `loads` with numbered
 * FILTER slots and a COLUMN_COUNT. The teardown destroys the current stage and empties the session
 * storage, so neither reaches the next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { defaultPreferences } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import type { Column } from '#workspace/widgets/viewRecords';
import { showOrders } from '../../widgets/header/gridFixture';
import { openHeader, type Stage, showPlainViews } from '../../widgets/header/headerFixture';
import { QMM } from '../../widgets/multiView/multiViewModel';
import './searchForm';

/**
 * The ID doubles as the key of the heading: CITY is shown as "City" from the texts below, while
 * DUE has no text there and shows its key. `more` comes last, so it can replace a default.
 */
const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: Column['FLD_DATA_TYPE'], more = {}) => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_FILTER_ENABLE_IND: 'Y' as const,
  ...more,
});

const md = {
  FLD_VIEW_TYPE: 'CHART' as const,
  FLD_COLUMN_LIST: [
    column('CITY', 'string'),
    column('AMT', 'float'),
    column('DUE', 'date'),
    column('PAID', 'boolcheck'),
    column('NOTE', 'string', { FLD_FILTER_ENABLE_IND: 'N' }),
  ],
};

let stage: Stage;
let loads: object[];

showPlainViews();
showOrders();

/**
 * The name matches in part, so "Amount" finds the field whatever condition follows the heading.
 */
const field = (name: string) => page.getByRole('textbox', { name });
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const windows = () => document.querySelectorAll('dialog.x-window').length;

async function choose(heading: string, condition: string): Promise<void> {
  await page.getByRole('combobox', { name: heading, exact: true }).click();
  await page.getByRole('option', { name: condition, exact: true }).click();
}

beforeEach(() => {
  loads = [];
  VRB.addBundle('texts', { LBL_ALL: 'Sales', LBL_CITY: 'City', LBL_AMT: 'Amount' });
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_CONTAINS: 'contains',
    LBL_NUM_EQUALS: 'equals',
    LBL_NUM_LEAST: 'at least',
    LBL_DT_EQUALS: 'on',
    LBL_BETWEEN: 'between',
    LBL_TRUE: 'yes',
    ERR_INVALID_AMOUNT: 'No amount',
  });
  // Months come first on screen, but days come first in a request, so a mix-up of the two formats
  // shows.
  vq.preferences = {
    ...defaultPreferences,
    getDateFormatJson: () => ({
      datePositionOne: 'MM',
      dateSeparatorOne: '/',
      datePositionTwo: 'dd',
      dateSeparatorTwo: '/',
      datePositionThree: 'yyyy',
    }),
  };
  stage = openHeader({ md });
  const { header } = stage;
  vi.spyOn(header, 'refresh').mockImplementation(() => {
    loads.push(header.alterReqParams({}));
  });
});

afterEach(() => {
  stage.frame.destroy();
  vq.preferences = undefined;
  sessionStorage.clear();
  // Also ends the search mode that the last test fakes.
  vi.restoreAllMocks();
});

test('a view loads with the filters of the user, and opens the window with them again', async () => {
  const { header } = stage;
  header.filter();
  await expect.element(field('City contains')).toHaveFocus();
  await field('City contains').fill('Pune');
  await choose('DUE', 'between');
  await field('DUE between').first().fill('02/01/2026');
  await field('DUE between').last().fill('02/28/2026');
  await choose('PAID', 'yes');
  await press('Apply');
  // Slots follow the order of the columns and skip AMT, which is left empty. 02/01/2026 on screen
  // becomes 01/02/2026 here, and "yes" becomes "true".
  const chosen = {
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'Pune',
    FILTER2_FIELD: 'DUE',
    FILTER2_CONSTRAINT: 'range',
    FILTER2_VALUE_DATE: '01/02/2026',
    FILTER2_VALUE_DATE2: '28/02/2026',
    FILTER3_VALUE_TXT: 'true',
    COLUMN_COUNT: 3,
  };
  expect(loads).toEqual([expect.objectContaining(chosen)]);
  header.filter();
  await expect.element(field('DUE between').last()).toHaveValue('02/28/2026');
  await field('City contains').fill('');
  await userEvent.keyboard('{Enter}');
  // The emptied city gives up its slot, so DUE moves from 2 to 1 and the count falls from 3 to 2.
  expect(loads[1]).toMatchObject({ FILTER1_FIELD: 'DUE', FILTER2_FIELD: 'PAID', COLUMN_COUNT: 2 });
  header.filter();
  await press('Clear');
  expect([loads[2], windows()]).toEqual([{}, 0]);
});

test('a window that shows the same widget has the same filters', () => {
  stage.header.applyColumnFilters({ FILTER1_FIELD: 'CITY', COLUMN_COUNT: 1 });
  // This second header opens while the first is alive, and its frame is destroyed here because
  // afterEach only knows `stage`.
  const { header, frame } = openHeader({ md });
  expect(header.alterReqParams({})).toEqual({ FILTER1_FIELD: 'CITY', COLUMN_COUNT: 1 });
  frame.destroy();
});

test('a wrong value is marked, and nothing is asked for', async () => {
  stage.header.filter();
  await field('Amount equals').fill('many');
  await press('Apply');
  await expect.element(field('Amount equals')).toHaveAttribute('aria-invalid', 'true');
  await expect.element(field('Amount equals')).toHaveFocus();
  // With the amount emptied, the date is the only wrong value left, and the focus must go to the
  // second box, as February has no 31st.
  await field('Amount equals').fill('');
  await choose('DUE', 'between');
  await field('DUE between').first().fill('02/28/2026');
  await field('DUE between').last().fill('02/31/2026');
  await press('Apply');
  await expect.element(field('DUE between').last()).toHaveFocus();
  await press('Cancel');
  expect([loads, windows()]).toEqual([[], 0]);
});

test('filters that the window does not offer stay in force', async () => {
  const { header } = stage;
  header.applyColumnFilters({
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'in',
    FILTER1_VALUE_TXT: 'Pune,Goa',
    FILTER2_FIELD: 'NOTE',
    FILTER2_CONSTRAINT: 'contains',
    FILTER2_VALUE_TXT: 'x',
    COLUMN_COUNT: 2,
  });
  header.filter();
  await field('Amount equals').fill('12');
  await press('Apply');
  // loads[0] comes from applyColumnFilters itself. The two filters that were kept hold slots 1 and
  // 2, so the new amount gets slot 3.
  expect(loads[1]).toMatchObject({
    FILTER1_CONSTRAINT: 'in',
    FILTER2_FIELD: 'NOTE',
    FILTER3_FIELD: 'AMT',
    COLUMN_COUNT: 3,
  });
});

test("the window shows the filters that the headers of a list have set, in the user's format", async () => {
  const { header } = stage;
  const getAmountFormatJson = () => ({ groupSeparator: '.', decimalSeparator: ',' });
  // With these separators 500.5 is shown as 500,5, and a typed 1.500 means 1500.
  vq.preferences = { ...defaultPreferences, getAmountFormatJson };
  header.applyColumnFilters({
    FILTER1_FIELD: 'AMT',
    FILTER1_CONSTRAINT: 'L',
    FILTER1_VALUE_TXT: '500.5',
    FILTER2_FIELD: 'PAID',
    FILTER2_CONSTRAINT: 'strEquals',
    FILTER2_VALUE_TXT: 'Y',
    COLUMN_COUNT: 2,
  });
  header.filter();
  await expect.element(field('Amount at least')).toHaveValue('500,5');
  await field('Amount at least').fill('1.500');
  await choose('PAID', '--');
  await press('Apply');
  expect(loads[1]).toMatchObject({ FILTER1_CONSTRAINT: 'L', FILTER1_VALUE_TXT: '1500' });
  expect(loads[1]).toMatchObject({ COLUMN_COUNT: 1 });
});

test('a least and a largest amount stay together until the user changes the one on show', async () => {
  const { header } = stage;
  const slot = (number: number, field: string, constraint: string, value: string) => ({
    [`FILTER${number}_FIELD`]: field,
    [`FILTER${number}_CONSTRAINT`]: constraint,
    [`FILTER${number}_VALUE_TXT`]: value,
  });
  const least = slot(1, 'AMT', '>', '5');
  header.applyColumnFilters({ ...least, ...slot(2, 'AMT', '<', '9'), COLUMN_COUNT: 2 });
  header.filter();
  await field('City contains').fill('Pune');
  await press('Apply');
  const city = slot(2, 'CITY', 'contains', 'Pune');
  // The window has one field for amounts and shows the "<" filter. The ">" one, not on show, is
  // kept in slot 1, and those of the form follow in the order of the columns.
  expect(loads[1]).toMatchObject({ ...least, ...city, ...slot(3, 'AMT', '<', '9') });
  header.filter();
  await field('Amount').fill('7');
  await press('Apply');
  // Changing 9 to 7 ends the pair: "> 5" goes as well, so two filters remain.
  const others = { ...slot(1, 'CITY', 'contains', 'Pune'), ...slot(2, 'AMT', '<', '7') };
  expect(loads[2]).toMatchObject({ ...others, COLUMN_COUNT: 2 });
});

test('a search widget draws its view once the user has asked for records', async () => {
  // The search mode has to be faked before a header opens, so the stage from beforeEach is
  // replaced.
  stage.frame.destroy();
  vi.spyOn(QMM, 'isSearchMode').mockReturnValue(true);
  stage = openHeader({ md });
  const { header, mvConf } = stage;
  // The form looks up the header here when the user searches; without it the search would do
  // nothing.
  mvConf.mvh = header;
  expect(header.getPanelCmp()).toBeUndefined();
  await field('City contains').fill('Pune');
  await press('Search');
  expect(header.getPanelCmp()).toBeDefined();
  expect(header.alterReqParams({})).toMatchObject({ FILTER1_VALUE_TXT: 'Pune' });
});
