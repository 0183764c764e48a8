/*
 * Drives a grid in the browser with pointer and keys, and checks where its cell editor opens,
 * moves and closes and what then reaches the store. A test calls open() first, which puts a new
 * grid into the shared `grid`; the helpers read that variable when they are called, so they follow
 * the grid opened last. Places are written as two digits, row before column, so that editor, focus
 * and expectation can be compared as strings. The expected values rest on the rows of the fixture,
 * such as Agra in row 1, and break if those change.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { datePreferences } from '#core/dates/datePreferences';
import '../dates/dateField';
import { Store } from '../data/store';
import '../fields/dropDown';
import '../fields/numberField';
import { CellSelection } from './cellSelection';
import { openGrid, textsOf } from './gridFixture';
import type { GridPanel } from './gridPanel';
import type { GridSettings } from './gridTypes';
import { RowSelection } from './rowSelection';

let grid: GridPanel;

/**
 * The gaps matter for the moves: column 0 has no editor and column 2 is hidden, so the editor can
 * only stand in columns 1 and 3. The indexes count the hidden column.
 */
const columns = [
  { id: 'NO', dataIndex: 'NO', header: 'No' },
  { id: 'CITY', dataIndex: 'CITY', header: 'City', editor: { allowBlank: false } },
  { id: 'DAY', dataIndex: 'DAY', editor: {}, hidden: true },
  { id: 'AMT', dataIndex: 'AMT', header: 'Amount', editor: { xtype: 'numberfield' } },
];

const open = (settings: GridSettings = {}) => {
  // Each grid gets its own column objects, so that nothing set on them in one test shows up in the
  // next.
  grid = openGrid({ cm: columns.map((column) => ({ ...column })), ...settings });
};
const cell = (row: number, column: number) =>
  page.elementLocator(grid.getView().getCell(row, column) as HTMLElement);
/** Writes a position as its row and its column, such as "02". */
const edited = () => {
  // Without an open editor the position is undefined, and so is the result. An edited record that
  // has left the store would give the row -1.
  const { position } = grid.editing;
  return position && `${position.row}${position.column}`;
};
const focused = () => {
  // A focused row gives its number alone, such as "3". A focused cell, or a field inside it, gives
  // both digits, such as "31".
  const element = document.activeElement as Element;
  const view = grid.getView();
  return `${view.rowOf(element)}${element.matches('tr') ? '' : view.columnOf(element)}`;
};
/**
 * The role is enough to find the field, because start() closes an open editor before it opens
 * another.
 */
const field = () => page.getByRole('textbox');

beforeEach(() => page.viewport(900, 700));

afterEach(() => {
  // Some tests have destroyed their grid themselves by now, so destroy() has to bear a second
  // call.
  grid.destroy();
  document.body.replaceChildren();
});

test.each([
  ['31', 'Goa{Tab}', '33', 'Goa'],
  ['31', 'Goa{Shift>}{Tab}{/Shift}', '23', 'Goa'],
  ['31', 'Goa{Enter}', '41', 'Goa'],
  ['31', 'Goa{Shift>}{Enter}{/Shift}', '21', 'Goa'],
  ['31', 'Goa{Escape}', undefined, 'Agra'],
  ['53', '7{Tab}', undefined, '7'],
  ['53', '7{Enter}', undefined, '7'],
])('from %s, the keys %s move the editor to %s', async (start, keys, next, value) => {
  // Splits "31" into row 3 and column 1, which works for one digit each. From there Tab skips the
  // hidden column 2 and reaches 33, while Shift and Tab pass column 0, which has no editor, and
  // reach 23. Row 5 is the last one, so from 53 the editor closes but still stores the 7.
  const [row, column] = [...start].map(Number) as [number, number];
  for (const selectionModel of [new RowSelection({ singleSelect: true }), new CellSelection()]) {
    open({ selectionModel });
    await cell(row, column).dblClick();
    await userEvent.keyboard(keys);
    expect([edited(), textsOf(grid, column)[row]]).toEqual([next, value]);
    const isOfRows = selectionModel instanceof RowSelection;
    // Without a further cell, the keys go on where the editor was.
    expect(focused()).toBe(next ?? (isOfRows ? String(row) : start));
    // A selection of rows follows the editor, so it has one row throughout. A selection of cells
    // is empty while an editor is open, with the index -1, and has its cell again once the editor
    // has closed.
    const count = next && !isOfRows ? 0 : 1;
    expect([selectionModel.getCount(), selectionModel.getSelectedIndex()]).toEqual([
      count,
      count ? Number((next ?? start)[0]) : -1,
    ]);
    grid.destroy();
  }
});

test('a finished edit changes the record and is announced, and one without a change is none', async () => {
  open();
  const events: unknown[][] = [];
  grid.on('celledit', (_grid, ...given) => events.push(given));
  grid.on('beforecelledit', (_grid, row) => row !== 4);
  const store = grid.getStore();
  await cell(0, 3).dblClick();
  await expect.element(field()).toHaveAccessibleName('Amount');
  // The value is unchanged, so nothing is stored or announced, but the editor still moves from row
  // 0 to row 1. The 25 typed next therefore replaces the 20 of row 1.
  await userEvent.keyboard('{Enter}');
  expect([store.changedRows(), events]).toEqual([[], []]);
  await userEvent.keyboard('25{Enter}');
  expect(events).toEqual([[1, 3, 25, 20]]);
  // The field was typed in as text, but the record must get the number 25, because its earlier
  // value was a number.
  expect(store.changedRows().map(({ data }) => data.AMT)).toEqual([25]);
  expect(grid.editing.start(4, 3)).toBe(false);
  // Column 0 has no editor, so this is refused before `beforecelledit` is fired. Row 4 above is
  // refused by the listener.
  expect(grid.editing.start(2, 0)).toBe(false);
});

test('the user goes on in another cell or a header with the pointer, or from the rows with a key', async () => {
  open();
  const clicks: unknown[] = [];
  grid.on('rowclick', (_grid, row) => clicks.push(row));
  await cell(1, 1).dblClick();
  // Drops the clicks of the double click that opened the editor. Those inside the field must not
  // count as clicks on the row.
  clicks.length = 0;
  await field().dblClick();
  await userEvent.keyboard('Goa');
  expect(clicks).toEqual([]);
  await cell(1, 3).dblClick();
  expect([edited(), textsOf(grid, 1)[1], clicks]).toEqual(['13', 'Goa', [1, 1]]);
  // Escape leaves the focus on row 1, and the arrow takes it to row 2. A row has no column of its
  // own, so F2 picks the first editable one, which gives 21.
  await userEvent.keyboard('{Escape}{ArrowDown}{F2}');
  expect(edited()).toBe('21');
  await userEvent.keyboard('Diu');
  await page.getByRole('columnheader', { name: 'City' }).click();
  expect([edited(), textsOf(grid, 1)[2]]).toEqual([undefined, 'Diu']);
});

test('a list or a picker uses its keys before the editor moves', async () => {
  const store = ['Pune', 'Agra', 'Goa'].map((city) => [city, city]);
  const cm = [
    { id: 'CITY', dataIndex: 'CITY', editor: { xtype: 'dropdown', store, isSelect: true } },
    { id: 'DAY', dataIndex: 'DAY', editor: { xtype: 'datefield', format: 'd/m/Y' } },
  ];
  const data = ['Pune', 'Agra', 'Pune'].map((CITY) => ({ CITY, DAY: '01/04/2026' }));
  open({ cm, store: new Store({ data }) });
  await cell(0, 0).dblClick();
  // Enter is used up by the open list, so it picks Goa and leaves the editor in 00. Only the Tab
  // that follows moves it.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{Enter}');
  expect(edited()).toBe('00');
  await userEvent.keyboard('{Tab}');
  expect([edited(), textsOf(grid)[0]]).toEqual(['01', 'Goa']);
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(page.getByRole('grid', { name: 'April 2026' })).toBeVisible();
  // The first Escape closes just the picker. If it reached the editor as well, the date typed next
  // would have no field.
  await userEvent.keyboard('{Escape}');
  expect(edited()).toBe('01');
  await userEvent.keyboard('15/04/2026{Enter}');
  expect([edited(), grid.getStore().getAt(0)?.get('DAY')]).toEqual(['11', '15/04/2026']);
});

test('a record keeps the dates of the server, whatever format the user reads and types', async () => {
  // The user now reads the month first, while the records keep the day first: 05/06/2026 is the
  // 5th of June and shows as 06/05/2026.
  const format = vi.spyOn(datePreferences, 'getDateFormat').mockReturnValue('m/d/Y');
  const cm = [{ id: 'DAY', dataIndex: 'DAY', editor: { xtype: 'datefield' } }];
  const data = ['05/06/2026', '', '2026-06-05'].map((DAY) => ({ DAY }));
  open({ cm, store: new Store({ data }) });
  await cell(0, 0).dblClick();
  await expect.element(field()).toHaveValue('06/05/2026');
  await userEvent.keyboard('{Enter}');
  expect(grid.getStore().changedRows()).toEqual([]);
  for (const row of [0, 1]) {
    await cell(row, 0).dblClick();
    // The typed 5th of January is stored as 05/01/2027, both over an earlier date and in the empty
    // row 1. Row 2 gets no typing and keeps its text.
    await userEvent.keyboard('{Control>}a{/Control}01/05/2027{Enter}');
  }
  expect(textsOf(grid)).toEqual(['05/01/2027', '05/01/2027', '2026-06-05']);
  format.mockRestore();
});

test('a wrong value keeps its editor until it is mended or given up', async () => {
  open();
  await cell(1, 1).dblClick();
  await userEvent.keyboard('{Delete}{Enter}');
  await expect.element(field()).toBeInvalid();
  // The empty city fails `allowBlank`, so start() cannot close the first editor. It puts the focus
  // back there and does not open 33.
  await cell(3, 3).dblClick();
  expect([edited(), focused(), grid.getStore().changedRows()]).toEqual(['11', '11', []]);
  await userEvent.keyboard('{Escape}');
  expect([edited(), textsOf(grid, 1)[1]]).toEqual([undefined, 'Agra']);
});

test('an editor stays when other values of its row change, and goes with its row, its rows and its grid', async () => {
  const count = () => document.querySelectorAll('*').length;
  // Counted before the grid exists, so that an element left behind by the grid or its editor shows
  // at the end.
  const before = count();
  open();
  const store = grid.getStore();
  const type = async () => {
    await cell(1, 1).dblClick();
    await userEvent.keyboard('Go');
  };
  await type();
  store.getAt(1)?.set('AMT', 70);
  await expect.element(field()).toHaveValue('Go');
  await expect.element(field()).toHaveFocus();
  // The sort draws the rows again, which cancels the edit. The record goes from row 1 to row 4 of
  // the six, and the focus goes with it.
  store.sort('NO', 'DESC');
  expect([edited(), focused(), textsOf(grid, 1)[4]]).toEqual([undefined, '4', 'Agra']);
  await type();
  const [, second] = store.rows;
  if (second) store.remove(second);
  expect([edited(), second?.get('CITY'), field().query()]).toEqual([undefined, 'Pune', null]);
  await type();
  grid.destroy();
  // The one changed row comes from the amount of 70 set above. None of the three unfinished edits
  // has been stored.
  expect([count(), store.changedRows().length]).toEqual([before, 1]);
});

test('a script decides where the editor may go', async () => {
  const moves: number[][] = [];
  class OddRows extends RowSelection {
    override acceptsNav(row: number, column: number): boolean {
      return row % 2 === 1 && column === 3;
    }
    override onEditorSelect(...rows: [number, number]): void {
      // The row that the editor goes to comes before the row it leaves: [3, 1] is the move from 13
      // to 33.
      moves.push(rows);
    }
  }
  const selectionModel = new OddRows();
  open({ selectionModel });
  await cell(1, 1).dblClick();
  await userEvent.keyboard('{Tab}{Tab}{Enter}');
  expect([edited(), moves]).toEqual([
    '53',
    [
      [1, 1],
      [3, 1],
      [5, 3],
    ],
  ]);
  selectionModel.moveEditorOnEnter = false;
  await userEvent.keyboard('{Enter}');
  expect([edited(), moves.length, focused()]).toEqual([undefined, 3, '5']);
});
