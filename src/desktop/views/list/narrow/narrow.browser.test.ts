/*
 * Checks in a real browser how lists change between their columns and a narrow form with one cell
 * per record, when their width crosses 600 pixels. Each test fills `testServer.records` where the
 * defaults don't suit, calls `open`, and then changes the width with `resize`. The helpers read
 * the drawn page through the shared `list`, and `testServer.sent` shows what the list has
 * requested. Drawing and loading end later than the calls that cause them, so many checks wait.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import '../classic/simpleLiveGrid';
import '../group/groupGrid';
import '../live/liveGrid';
import '../nested/advancedGroupingGrid';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import '../paging/pagingGrid';
import '../property/propertyGrid';
import type { ResponsiveColumn } from './responsiveColumn';

askTestServer();

/**
 * As markup this would set `window.hit`. The tests expect it back character by character as
 * `textContent`, which holds just when it was drawn as text.
 */
const hostile = '<img src=x onerror="window.hit=1">';

/**
 * `open` sets it and `afterEach` destroys it, so a test opens one list and has to do so before it
 * uses a helper.
 */
let list: ReturnType<typeof openList>;

/**
 * Values in `view` replace the defaults whole: a test that passes its own column list gets none of
 * these columns. Their order and priorities matter, because the narrow form shows NO, CITY and
 * AMT, and DUE comes fourth.
 */
function open(view: Partial<ViewMetadata> = {}): void {
  list = openList({
    FLD_VIEW_TYPE: 'PAGING',
    FLD_COLUMN_LIST: [
      { FLD_COLUMN_ID: 'DUE', FLD_DATA_TYPE: 'date', FLD_PRIORITY: '3' },
      { FLD_COLUMN_ID: 'NO', FLD_SORTABLE_IND: 'Y', FLD_FILTER_ENABLE_IND: 'Y' },
      { FLD_COLUMN_ID: 'CITY' },
      { FLD_COLUMN_ID: 'NOTE', FLD_VISIBLE_IND: 'N' },
      { FLD_COLUMN_ID: 'AMT', FLD_DATA_TYPE: 'float', FLD_PRIORITY: '2' },
    ],
    ...view,
  });
}

/**
 * Resizes the grid, and resolves when the browser has reported the new width, which it does with the next picture.
 */
const resize = (width: number) =>
  new Promise<void>((resolve) => {
    // Listens before the size changes, so the report can't be missed. The listener stays on the
    // grid, but a later call of `resolve` on a settled promise does nothing.
    list.grid.on('bodyresize', (_grid: unknown, now: number) => {
      if (now === width) resolve();
    });
    list.renderer.setSize(width, 300);
  });
const lines = () => [...list.grid.body.querySelectorAll<HTMLElement>('tr[data-row-index]')];
/**
 * Gives an empty array for a row that isn't drawn, and also for a row in the wide form.
 */
const valuesIn = (row: number) =>
  [...(list.grid.view.getRow(row)?.querySelectorAll('.vq-narrow-value') ?? [])].map(
    ({ textContent }) => textContent,
  );
/**
 * Hidden headers are left out, so a length of 1 tells that the list is narrow.
 */
const headers = () =>
  [...list.grid.body.querySelectorAll<HTMLElement>('th')]
    .filter((header) => header.checkVisibility())
    .map(({ textContent }) => textContent);
/** A list can't be used while it is covered. */
const uncovered = () => vi.waitFor(() => expect(document.querySelector('.vq-mask')).toBeNull());
/**
 * Without `exact`, the name "NO" would also find the entry "NOTE".
 */
const entry = (name: string) => page.getByRole('menuitem', { name, exact: true });

beforeAll(() => {
  // With this limit, a width of 599 is narrow and 600 is wide already.
  systemPreferences.setResponsiveGridInd('true');
  systemPreferences.setResponsiveGridPercent('600');
});

beforeEach(async () => {
  await page.viewport(1280, 800);
  // Empties the array in place and keeps the object that the server fixture shares. The records
  // are built anew, so a test may shorten or replace them.
  testServer.sent.length = 0;
  testServer.records = Array.from({ length: 120 }, (_, index) => ({
    NO: `N-${index + 1}`,
    CITY: index ? 'Pune' : hostile,
    AMT: 1000 * (index + 1),
    DUE: '05/06/2026',
  }));
});

afterEach(() => {
  list.renderer.destroy();
  // What one list has stored for the session must not shape the list of the next test.
  sessionStorage.clear();
});

test('below the limit each record stands in one cell, and the columns come back above it', async () => {
  open({ FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  const wide = headers();
  expect(wide).toHaveLength(4);
  await uncovered();
  await resize(599);
  await vi.waitFor(() => expect(headers()).toHaveLength(1));
  // The one column takes the width of 599 less 20 pixels.
  expect(list.grid.getColumnModel().getWidth(0)).toBe(579);
  expect(valuesIn(0)).toEqual(['N-1', hostile, '1,000.00']);
  const clicks: number[] = [];
  list.grid.on('cellclick', (_grid: unknown, row: number) => clicks.push(row));
  await page.elementLocator(list.grid.view.getRow(2) as Element).click();
  await resize(600);
  await vi.waitFor(() => expect(headers()).toEqual(wide));
  // Still the request of the opening: a change of the form loads nothing again. The row selected
  // in the narrow form is also selected in the wide one.
  expect(testServer.sent).toHaveLength(1);
  expect([clicks, list.grid.getSelectionModel().getSelectedIndex()]).toEqual([[2], 2]);
  list.grid.cm.setHidden(0, true);
  expect(headers()).toHaveLength(3);

  await resize(500);
  await vi.waitFor(() => expect(headers()).toHaveLength(1));
  // `cm` still means the wide columns here, so index 1 is NO. DUE is hidden already, so CITY and
  // AMT move up and the third place stays empty.
  list.grid.cm.setHidden(1, true);
  await vi.waitFor(() => expect(valuesIn(1)).toEqual(['Pune', '2,000.00', '']));
  const stored = list.grid.getState()._colProperties.map(({ _id, _hidden }) => `${_id} ${_hidden}`);
  // The state describes the wide columns even while the list is narrow. NOTE is hidden by its
  // metadata, the first two by the calls above.
  expect(stored).toEqual(['DUE Y', 'NO Y', 'CITY N', 'NOTE Y', 'AMT N']);
});

test('a click in a narrow row selects it and tells the widget once, and its controls do their own', async () => {
  // Further rows are drawn a moment later, and the browser would take "N-20" for "N-2", too.
  testServer.records.length = 3;
  open({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_CONTEXT_ACTION_IND: 'Y' });
  await resize(400);
  await uncovered();
  const { grid } = list;
  const told: string[] = [];
  for (const event of ['cellclick', 'rowcontextmenu']) {
    grid.on(event, (_grid: unknown, row: number) => told.push(`${event} ${row}`));
  }
  const clicked: unknown[] = [];
  grid.owner?.mvConf?.on('cellclick', (column: string) => clicked.push(column));
  const selected = () =>
    grid
      .getSelectionModel()
      .getSelections()
      .map((row) => row.get('NO'));
  const part = (row: number, selector: string) =>
    page.elementLocator(grid.view.getRow(row)?.querySelector(selector) as Element);

  await part(1, '.vq-narrow-value').click();
  expect([told, selected()]).toEqual([['cellclick 1'], ['N-2']]);
  // The checkbox adds row 2 to the selection and keeps row 1, and the icon opens its menu without
  // selecting row 0. Neither raises a further `cellclick`, so the list of events grows by one
  // entry.
  await part(2, '.x-grid3-row-checker').click();
  await part(0, '.x-action-col-icon').click();
  expect([told, selected()]).toEqual([
    ['cellclick 1', 'rowcontextmenu 0'],
    ['N-2', 'N-3'],
  ]);
  // The widget hears of one click, although three were made. It gets DUE, the first of the wide
  // columns, and not NO, whose value comes first in the narrow row.
  await vi.waitFor(() => expect(clicked).toEqual(['DUE']));
  await resize(700);
  await vi.waitFor(() => expect(headers().length).toBeGreaterThan(1));
  expect(selected()).toEqual(['N-2', 'N-3']);
});

test('the menu of a narrow list sorts and filters by each column but secret ones', async () => {
  open({
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_CONTEXT_ACTION_IND: 'Y',
    FLD_COLUMN_LIST: [
      {
        FLD_COLUMN_ID: 'NO',
        FLD_SORTABLE_IND: 'Y',
        FLD_FILTER_ENABLE_IND: 'Y',
        FLD_MANDATORY_IND: 'Y',
      },
      { FLD_COLUMN_ID: 'KEY', FLD_HIDDEN_IND: 'Y' },
      { FLD_COLUMN_ID: 'CITY' },
      { FLD_COLUMN_ID: 'NOTE', FLD_VISIBLE_IND: 'N' },
    ],
  });
  await resize(400);
  await uncovered();
  const button = page.elementLocator(list.grid.body.querySelector('th button') as Element);
  await button.click();
  const entries = [...document.querySelectorAll<HTMLElement>('.vq-menu-item')];
  // KEY is missing because it has `FLD_HIDDEN_IND`. NOTE is merely not visible and can still be
  // chosen.
  expect(entries.map(({ dataset }) => dataset.itemId)).toEqual(
    ['NO', 'CITY', 'NOTE'].map((id) => `resp-col-${id}`),
  );
  await entry('CITY').click();
  // CITY has no `FLD_SORTABLE_IND`, so its entry is there but disabled.
  await expect.element(entry('Sort ascending')).toBeDisabled();
  await entry('NO').click();
  await expect.element(entry('Sort descending')).toBeEnabled();
  await entry('Sort descending').click();
  expect(testServer.sent.at(-1)).toMatchObject({ sort: 'NO', dir: 'DESC' });
  // The sort loads the list again, and the mask would catch the next click on the button.
  await uncovered();

  await button.click();
  await entry('NO').click();
  await page.getByRole('menuitemcheckbox').click();
  await userEvent.fill(page.getByRole('textbox'), '7');
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(testServer.sent.at(-1)).toMatchObject({ FILTER1_FIELD: 'NO' }));
});

// The values are those of the second row, at index 1. A row has three places, so a property with
// its name and value leaves the last one empty.
test.each<[ViewType, string[]]>([
  ['LIST', ['N-2', 'Pune', '2,000.00']],
  ['GROUP', ['N-2', 'Pune', '2,000.00']],
  ['CLASSIC_GRID', ['N-2', 'Pune', '2,000.00']],
  ['PROPERTY', ['CITY', 'Agra', '']],
  // Lists whose records open into others keep their columns.
  ['ADVGROUP', []],
])(
  'a list of the type %s that opens in a narrow container shows the values %j',
  async (type, values) => {
    if (type === 'PROPERTY') {
      testServer.records = [
        { PARTICULARS: 'NO', VALUE: 'N-1' },
        { PARTICULARS: 'CITY', VALUE: 'Agra' },
      ];
    }
    open({ FLD_VIEW_TYPE: type, FLD_GROUPING_COLUMNS: ['CITY'], FLD_INIT_GROUP_STAGE: 'EA' });
    await resize(420);
    await uncovered();
    await vi.waitFor(() => expect(valuesIn(1)).toEqual(values));
    expect(headers().length === 1).toBe(type !== 'ADVGROUP');
  },
);

// The second value is the row to scroll to: 60 of 120 records, or 5000 of 10,000, far outside the
// part that a long list loads first.
test.each([
  ['PAGING', 60],
  ['LIST', 5000],
] as const)('a list of the type %s stays with its first row in sight', async (type, row) => {
  const records = (length: number) =>
    Array.from({ length }, (_, index) => ({ NO: `N-${index + 1}` }));
  testServer.records = records(type === 'LIST' ? 10_000 : 120);
  open({ FLD_VIEW_TYPE: type });
  await resize(700);
  await vi.waitFor(() => expect(lines()).not.toHaveLength(0));
  await uncovered();
  // Looks up the row at a point just below the header. If no row is there, the result is NaN,
  // which equals no expected index, so `waitFor` tries again. The check of `scrollTop` rules out a
  // list that has jumped back to its top.
  const firstInSight = () => {
    const { header, element } = list.grid.view;
    const { left, bottom } = header.element.getBoundingClientRect();
    expect(element.scrollTop).toBeGreaterThan(0);
    const line = document.elementFromPoint(left + 30, bottom + 8)?.closest('tr');
    return Number(line?.dataset.rowIndex);
  };
  // Wide rows are 21 pixels high, so row 60 begins at 1,260 and row 5000 at 105,000.
  list.grid.view.restoreScroll({ left: 0, top: row * 21 });
  await vi.waitFor(() => expect(firstInSight()).toBe(row));
  // Goes to the narrow form and back. The row is compared and not the scroll position, which may
  // differ between the forms.
  for (const width of [400, 700]) {
    await resize(width);
    await vi.waitFor(() => expect(headers().length === 1).toBe(width === 400));
    await vi.waitFor(() => expect(firstInSight()).toBe(row));
  }
  // The long list must draw fewer than 60 of its 10,000 rows, or it would have lost its buffering
  // on the way.
  expect(lines().length).toBeLessThan(type === 'LIST' ? 60 : 121);
});

test('a long value ends before the icons of its row', async () => {
  testServer.records = [{ NO: 'N-1', CITY: hostile.repeat(9) }];
  open({ FLD_CONTEXT_ACTION_IND: 'Y' });
  await resize(400);
  await uncovered();
  const edges = [...(lines()[0]?.querySelectorAll('.vq-narrow-value, button') ?? [])].map((part) =>
    part.getBoundingClientRect(),
  );
  // The parts come in the order of the page: three values, then the icon. The third value is
  // skipped, as the record has no AMT.
  const [number, city, , icon] = edges as [DOMRect, DOMRect, DOMRect, DOMRect];
  expect([number.width > 20, number.right < city.left, city.right < icon.left]).toEqual([
    true,
    true,
    true,
  ]);
});

/** Returns the texts of the first row's tip, line by line. */
function tipCells(): string[][] {
  const content = list.grid.view.getRow(0)?.querySelector<HTMLElement>('.vq-narrow-content');
  const tip = document.createElement('div');
  // The attribute holds the tip as markup. Parsing it here undoes one level of escaping, as
  // showing the tip would.
  tip.innerHTML = content?.dataset.content ?? '';
  return [...tip.querySelectorAll('tr')].map((line) =>
    [...line.cells].map(({ textContent }) => textContent),
  );
}

test('the tip of a narrow row has all its values, as texts', async () => {
  open();
  await resize(400);
  await uncovered();
  // Columns without a priority come first, then AMT with 2 and DUE with 3. DUE has no place in the
  // row itself but appears here, while the invisible NOTE doesn't.
  expect(tipCells()).toEqual([
    ['Columns', 'Values'],
    ['NO : ', 'N-1'],
    ['CITY : ', hostile],
    ['AMT : ', '1,000.00'],
    ['DUE : ', expect.stringContaining('2026')],
  ]);
});

test('a narrow list follows the currency of its widget', async () => {
  vi.spyOn(preferences, 'getEquivalentCurrency').mockReturnValue('INR');
  open({ FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'EQUIV_AMT', FLD_DATA_TYPE: 'eqccy' }] });
  await resize(400);
  await uncovered();
  // Index 1 is the first line below the headings. The label has a no-break space, which is
  // replaced to compare it with plain text.
  const label = () => tipCells()[1]?.[0]?.replace('\u00a0', ' ');
  expect(label()).toBe('EQUIV_AMT INR : ');
  // The currency in the parameters of the store goes before the preference, and the labels follow
  // after the reload.
  list.grid.store.baseParams.CURRENCY_CD = 'USD';
  list.grid.reload();
  await vi.waitFor(() => expect(label()).toBe('EQUIV_AMT USD : '));
  await resize(700);
  await vi.waitFor(() => expect(headers()[0]).toContain('USD'));
});

test('code gives narrow rows a template of its own, which can run nothing', async () => {
  open();
  const column = list.grid.responsivecm?.columnAt(0) as ResponsiveColumn;
  // The numbers count the narrow columns from 1, so {2} is CITY and {1} is NO. The template is set
  // while the list is wide, so the first narrow drawing uses it already.
  column.userTemplate = '<i onclick="window.hit=1">{2} / {1}</i>';
  await resize(400);
  await vi.waitFor(() => expect(headers()).toHaveLength(1));
  const shown = list.grid.view.getRow(0)?.querySelector('i');
  expect(shown?.textContent).toBe(`${hostile} / N-1`);
  // The element of the template stays, but its handler is gone.
  expect(shown?.hasAttribute('onclick')).toBe(false);
});
