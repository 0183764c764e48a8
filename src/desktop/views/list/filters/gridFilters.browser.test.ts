/*
 * Sets filters through the menus of the column headers, and also directly through the plug-in,
 * then checks the fields that go to the server, the marks on the headers and the ticks of the
 * entries. Each test opens a list with a column for each of several data types, and one without a
 * filter. The requests gather in one shared array, which is emptied once the list is open. Since a
 * request may come some time after the entry, most checks of it are repeated until they hold.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { RequestParams } from '#core/server/requestConfig';
import type { DataType } from '#workspace/widgets/viewRecords';
import '../paging/pagingGrid';
import type { DateField } from '../../../toolkit/dates/dateField';
import type { Field } from '../../../toolkit/fields/field';
import type { CheckItem } from '../../../toolkit/menu/checkItem';
import { hideMenus, type Menu } from '../../../toolkit/menu/menu';
import { stateStore } from '../../../toolkit/state/stateStore';
import { ColumnFilters } from '../../../widgets/header/columnFilters';
import type { MultiViewHeader } from '../../../widgets/header/headerTypes';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import type { GridFilters } from './gridFilters';

askTestServer();

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: DataType) =>
  ({ FLD_COLUMN_ID, FLD_DATA_TYPE, FLD_FILTER_ENABLE_IND: 'Y' }) as const;

const columns = [
  column('NO', 'string'),
  column('AMT', 'float'),
  column('DUE', 'date'),
  column('CITY', 'list'),
  column('PAID', 'boolcheck'),
  { FLD_COLUMN_ID: 'PLAIN' },
];

let opened: ReturnType<typeof openList>;
/**
 * This is the server's own array, so it has to be emptied in place. A new array on the server
 * would leave this constant with the old one.
 */
const { sent } = testServer;
const headers = () => [...document.querySelectorAll<HTMLElement>('th[data-column-id]')];
const headerOf = (id: string) => headers().find(({ dataset }) => dataset.columnId === id);
/**
 * Leaves only the fields about filters, so that `toEqual` can prove that no further condition was
 * sent, whatever else the request holds.
 */
const filtersIn = (fields: RequestParams = {}) =>
  Object.fromEntries(
    Object.entries(fields).filter(([name]) => /^(FILTER|COLUMN_C|IS_F)/.test(name)),
  );

/** Opens the menu of a header, and returns its entry for the filter. */
function openMenu(id: string): CheckItem | undefined {
  // Closes the menu of another header, as a press of the pointer would.
  hideMenus();
  // The view has one menu for all headers, so the entry has to be fetched after this click. For a
  // column without a filter there is none.
  headerOf(id)?.querySelector<HTMLElement>('.vq-grid-menu-button')?.click();
  const { menu } = opened.grid.getView().headerMenu;
  return menu.getComponent('filters') as CheckItem | undefined;
}

async function enter(menu: Menu, itemId: string, text: string): Promise<void> {
  const { input } = menu.getComponent(itemId) as Field;
  await userEvent.fill(input, text);
  await userEvent.keyboard('{Enter}');
}

beforeEach(() => {
  // Pune is there twice on purpose: the menu of CITY must offer it once, and filtering by it must
  // leave two of the three rows.
  testServer.records = ['Pune', 'Agra', 'Pune'].map((CITY, index) => ({ NO: `N-${index}`, CITY }));
  opened = openList({ FLD_VIEW_TYPE: 'PAGING', FLD_COLUMN_LIST: columns });
  // Comes after the opening, so that the counts in the tests leave out what was sent until then.
  sent.length = 0;
});

afterEach(() => {
  opened.renderer.destroy();
  expect(document.querySelector('.vq-menu, .vq-field')).toBeNull();
  stateStore.keys().forEach(stateStore.clear);
});

test('a number typed in the menu of a header filters the list, and a wrong one is marked', async () => {
  openMenu('AMT')?.openMenu(true);
  const { menu } = opened.grid.gridFilter?.getFilter('AMT') ?? {};
  await enter(menu as Menu, 'range-gt', '5x');
  const field = menu?.getComponent('range-gt') as Field;
  // A wrong number keeps the menu open, with a message at the field, so that the user can correct
  // it.
  expect([field.isValid(), field.getMessage() !== '', menu?.hidden]).toEqual([false, true, false]);
  await enter(menu as Menu, 'range-gt', '500');
  // The number is the longest wait in milliseconds. The check is repeated until it holds or the
  // time is up.
  await vi.waitFor(() => expect(sent).toHaveLength(1), 3000);
  expect(filtersIn(sent[0])).toEqual({
    IS_FILTER_FORM: 'true',
    COLUMN_COUNT: 1,
    FILTER1_FIELD: 'AMT',
    FILTER1_CONSTRAINT: '>',
    FILTER1_VALUE_TXT: '500',
  });
  expect(headers().map(({ classList }) => classList.contains('vq-filtered'))).toEqual([
    ...[false, true, false, false, false, false],
  ]);
});

/** Opens the filter of a column, and returns its menu. */
function openFilter(id: string): Menu {
  openMenu(id)?.openMenu();
  return opened.grid.gridFilter?.getFilter(id)?.menu as Menu;
}

function openEntry(id: string, entryId: string): CheckItem & { menu: Menu } {
  const entry = openFilter(id).getComponent(entryId) as CheckItem & { menu: Menu };
  entry.openMenu();
  return entry;
}

test('a range of dates filters when both are there, and stays when one of them changes', async () => {
  const entry = openEntry('DUE', 'range-between');
  await enter(entry.menu, 'range-betweenfrom', '01/06/2026');
  // One date is no range yet, so there is no tick. The count of 1 after the second date shows that
  // the first sent nothing.
  expect(entry.checked).toBeFalsy();
  await enter(entry.menu, 'range-betweento', '30/06/2026');
  const range = { FILTER1_CONSTRAINT: 'range', FILTER1_VALUE_DATE2: '30/06/2026' };
  await vi.waitFor(() => expect(sent).toHaveLength(1), 3000);
  expect(filtersIn(sent[0])).toMatchObject({ ...range, FILTER1_VALUE_DATE: '01/06/2026' });
  openEntry('DUE', 'range-between');
  const from = entry.menu.getComponent('range-betweenfrom') as DateField;
  from.trigger.click();
  const days = [...(from.picker?.element.querySelectorAll<HTMLElement>('td') ?? [])];
  // `find` takes the first cell with this text, so a day 10 of the following month, further down,
  // would not be hit.
  days.find(({ textContent }) => textContent === '10')?.click();
  await vi.waitFor(() => expect(sent).toHaveLength(2), 3000);
  // Only the first date has changed. The second is sent again with it, as the condition needs
  // both.
  expect(filtersIn(sent[1])).toMatchObject({ ...range, FILTER1_VALUE_DATE: '10/06/2026' });
  expect([entry.checked, entry.ownerMenu?.hidden]).toEqual([true, true]);
  openEntry('DUE', 'range-between');
  from.trigger.click();
  from.picker?.element.querySelector<HTMLElement>('.portal_pos_btn')?.click();
  await vi.waitFor(() => expect(sent).toHaveLength(3), 3000);
  // The button in the picker has ended the range: the entry loses its tick, and the request goes
  // out without any filter fields.
  expect([entry.checked, filtersIn(sent[2])]).toEqual([false, {}]);
});

test('dates in the wrong order are refused and have to be entered anew', async () => {
  const entry = openEntry('DUE', 'range-between');
  await enter(entry.menu, 'range-betweenfrom', '30/06/2026');
  await enter(entry.menu, 'range-betweento', '01/06/2026');
  // While no dialog is open, the text is 'undefined' and the expectation fails, which makes
  // `waitFor` try again. Once it holds, the dialog is returned.
  const dialog = await vi.waitFor(() => {
    const shown = document.querySelector<HTMLDialogElement>('dialog[open]');
    expect(String(shown?.textContent)).toContain('before the second');
    return shown;
  });
  const typed = entry.menu.items.map((field) => (field as unknown as Field).getText());
  // Both fields are emptied, not just the later one, and the menu is closed without a tick.
  expect([typed, entry.checked, entry.menu.hidden]).toEqual([['', ''], undefined, true]);
  dialog?.querySelector('button')?.click();
});

test('a filter ends when its entry is unticked, comes back with its values, and the others move up', async () => {
  await enter(openFilter('NO'), 'range-def', 'N-');
  await vi.waitFor(() => expect(filtersIn(sent.at(-1)).FILTER1_VALUE_TXT).toBe('N-'), 3000);
  const cities = openFilter('CITY');
  // The choices come from the records, each city once and in alphabetical order, although Pune
  // comes first in the data. Item 1 below is therefore Pune.
  expect(cities.items.map((item) => (item as unknown as CheckItem).text)).toEqual(['Agra', 'Pune']);
  cities.items[1]?.element.click();
  const both = { COLUMN_COUNT: 2, FILTER1_FIELD: 'NO', FILTER2_VALUE_TXT: 'Pune' };
  await vi.waitFor(() => expect(filtersIn(sent.at(-1))).toMatchObject(both), 3000);
  // Unticks the entry. NO was condition 1, so CITY moves from 2 to 1 and the count falls to 1.
  openMenu('NO')?.element.click();
  const city = { FILTER1_FIELD: 'CITY', FILTER1_CONSTRAINT: 'strEquals', COLUMN_COUNT: 1 };
  await vi.waitFor(() => expect(filtersIn(sent.at(-1))).toMatchObject(city), 3000);
  // Ticks it again. The filter still has 'N-' but has lost its place, and joins the end as number
  // 2.
  openMenu('NO')?.element.click();
  const back = { FILTER2_FIELD: 'NO', FILTER2_CONSTRAINT: 'contains', FILTER2_VALUE_TXT: 'N-' };
  await vi.waitFor(() => expect(filtersIn(sent.at(-1))).toMatchObject(back), 3000);
  expect(openMenu('PLAIN')).toBeUndefined();
  // Without a value, a click only opens the filter.
  for (const id of ['AMT', 'PAID']) {
    // `getRows` is empty here, so the handler of 'beforecheckchange' in `filterEntry` refuses the
    // tick.
    openMenu(id)?.element.click();
    expect(opened.grid.gridFilter?.getFilter(id)?.active).toBe(false);
  }
});

test('the filters of the header become those of the columns, and go with them', () => {
  const plugin = opened.grid.gridFilter as GridFilters;
  const filter = { FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>=', FILTER1_VALUE_TXT: '7' };
  plugin.permanentState({ ...filter, COLUMN_COUNT: 1, IS_FILTER_FORM: true });
  // The constraint '>=' with the text '7' becomes the lower limit of the column's own filter,
  // still as text.
  expect(plugin.getFilter('AMT')?.getValue()).toEqual({ least: '7' });
  // These fields name a date column but have no numbered condition. The filter on AMT has to
  // outlast such a call.
  plugin.permanentState({ FILTER_DATE_FIELD: 'DUE' });
  expect(opened.grid.store.baseParams).toMatchObject(filter);
  expect(headerOf('AMT')?.className).toContain('vq-filtered');
  // Without fields, the stored filters are dropped. The next call also empties the values, so that
  // ticking the entry couldn't bring them back.
  plugin.permanentState();
  plugin.clearFilterValues();
  expect(filtersIn(opened.grid.store.baseParams)).toEqual({});
  expect([plugin.getFilter('AMT')?.active, plugin.getFilter('AMT')?.getValue()]).toEqual([
    false,
    {},
  ]);
});

test('filters that the user has emptied in the window are gone from the columns, too', () => {
  const { grid } = opened;
  // Stands in for the whole header with just two methods, which is why it needs the cast.
  const header = { getGridCmp: () => grid, getSelectedViewId: () => 'V1' };
  const columns = new ColumnFilters(header as unknown as MultiViewHeader);
  columns.apply({ FILTER1_FIELD: 'NO', FILTER1_VALUE_TXT: 'N-', COLUMN_COUNT: 1 });
  expect(headerOf('NO')?.className).toContain('vq-filtered');
  columns.apply({});
  expect(headerOf('NO')?.className).not.toContain('vq-filtered');
  // Turning the filter on in code goes past the check of the menu entry. Without a value it still
  // adds no condition.
  grid.gridFilter?.getFilter('CITY')?.setActive(true);
  expect(filtersIn(grid.store.baseParams)).toEqual({});
});

test('a grid with all its records filters them itself', async () => {
  const plugin = opened.grid.gridFilter as GridFilters;
  const { store } = opened.grid;
  plugin.local = true;
  plugin.bindStore(store);
  plugin.getFilter('CITY')?.setValue('Pune');
  await vi.waitFor(() => expect(store.getCount()).toBe(2), 3000);
  // Nothing was sent. `getCount` gives the 2 rows that pass the filter, while `queryBy` also finds
  // the one that is held back, so 3.
  expect([sent.length, store.queryBy(() => true).length]).toEqual([0, 3]);
});
