/*
 * Opens real grids in a browser page and checks what a user would see: texts, measured widths,
 * focus and the order of columns. A test changes the store or the column model, or works with
 * pointer and keys, and then reads the drawn elements and the events noted so far. The open grid
 * sits in one shared variable, through which the helpers find headers and cells, so a test has to
 * assign it before using them. Measured widths include the frame of a cell, so a column of width
 * 100 measures 102.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { engine } from '#workspace/templates/engine';
import { Store } from '../data/store';
import { hideMenus } from '../menu/menu';
import { dragBy } from '../splitting/dragFixture';
import './actionColumn';
import { ColumnModel } from './columnModel';
import { openGrid, orders, rowsOf, textsOf } from './gridFixture';
import type { GridPanel } from './gridPanel';

/**
 * The cleanup after a test destroys whatever grid is held here. A second grid, such as a nested
 * one, has to be destroyed by its own test.
 */
let grid: GridPanel;

const header = (name: string) => page.getByRole('columnheader', { name });
/**
 * This finds a header by its position, hidden columns included, so the result changes when columns
 * move. The locator above goes by the name and follows the column.
 */
const headerElement = (column: number) => grid.getView().getHeaderCell(column) as HTMLElement;
const cell = (row: number, column = 0) => grid.getView().getCell(row, column) as HTMLElement;
const ids = () => grid.getColumnModel().columns.map(({ id }) => id);
const item = (name: string) => page.getByRole('menuitem', { name, exact: true });
const tick = (name: string) => page.getByRole('menuitemcheckbox', { name });

/** Notes the events of the grid, with all arguments but the first. */
function noteEvents(...names: string[]): unknown[][] {
  // The array is returned empty and fills as events fire. An entry holds the name and then what
  // the listener was given, so tests whose events begin with their source skip the second place.
  const events: unknown[][] = [];
  for (const name of names) grid.on(name, (...given) => events.push([name, ...given]));
  return events;
}

beforeEach(() => page.viewport(900, 700));

// Body direction and spies outlast a grid, so they are reset here. Otherwise a right-to-left run
// or a silenced logger would leak into the next test.
afterEach(() => {
  hideMenus();
  grid.destroy();
  document.body.replaceChildren();
  document.body.dir = '';
  vi.restoreAllMocks();
});

test('a grid follows its store and its columns', () => {
  grid = openGrid();
  const store = grid.getStore();
  const [first] = store.rows;
  const [firstLine] = rowsOf(grid);
  store.loadData(orders(1, 7), true);
  // A further page leaves the rows as they are.
  expect([rowsOf(grid).length, rowsOf(grid)[0] === firstLine]).toEqual([7, true]);
  // The value has to appear as literal text. Had it been parsed as markup, the cell would hold an
  // image and its text would be empty.
  first?.set('CITY', '<img src=x onerror=alert(1)>');
  expect(textsOf(grid, 1)[0]).toBe('<img src=x onerror=alert(1)>');
  if (first) store.remove(first);
  // The second record moves up, and the index noted on its row has to be renumbered with it.
  expect([rowsOf(grid)[0]?.dataset.rowIndex, textsOf(grid)[0]]).toEqual(['0', 'N-002']);
  const model = grid.getColumnModel();
  model.moveColumn(2, 0);
  expect(textsOf(grid)[0]).toBe('20');
  // A hidden column keeps its cells in the table, merely not displayed. So a value set meanwhile
  // has to be there when the column is shown again: 25 instead of 20.
  model.setHidden(0, true);
  store.getAt(0)?.set('AMT', 25);
  expect([cell(0).checkVisibility(), cell(0, 1).offsetWidth]).toEqual([false, 102]);
  model.setHidden(0, false);
  expect(textsOf(grid).slice(0, 2)).toEqual(['25', '30']);
  store.removeAll();
  grid.getView().showEmptyText('No orders');
  expect(grid.body.textContent).toContain('No orders');
  store.loadData(orders(1));
  expect(grid.body.textContent).not.toContain('No orders');
});

test('a renderer that fails leaves its own cell empty', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The amounts are numbers and have no toUpperCase, so the renderer throws in that column. With
  // six rows, this gives the six logged errors expected below.
  const renderer = (value: unknown) => (value as string).toUpperCase();
  grid = openGrid({
    cm: [{ dataIndex: 'CITY', renderer }, { dataIndex: 'AMT', renderer }, { dataIndex: 'NO' }],
  });
  expect([textsOf(grid)[0], textsOf(grid, 1)[0], textsOf(grid, 2)[0]]).toEqual([
    'PUNE',
    '',
    'N-001',
  ]);
  expect(error).toHaveBeenCalledTimes(6);
});

test('a press raises the events of row and cell, and one in a grid below the row its own alone', async () => {
  grid = openGrid();
  const events = noteEvents('rowclick', 'cellclick', 'rowmousedown', 'rowcontextmenu');
  // Empties the list, so that each call returns just what came since the last one. It drops the
  // first argument and the last, which leaves the name and the positions.
  const seen = () => events.splice(0).map(([name, , ...values]) => [name, ...values.slice(0, -1)]);
  await page.getByText('Agra').nth(1).click();
  // The order counts: the press comes first, then the click on the cell, and the click on the row
  // last.
  expect(seen()).toEqual([
    ['rowmousedown', 3],
    ['cellclick', 3, 1],
    ['rowclick', 3],
  ]);
  // The key that opens menus raises this event on the row with the focus.
  rowsOf(grid)[2]?.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }));
  expect(seen()).toEqual([['rowcontextmenu', 2]]);
  const closed = vi.fn();
  grid.getView().on('rowbodyclose', closed);
  // The nested grid and the input both lie inside the outer grid's element, so their events bubble
  // through it. The outer grid must not take them for presses on its own rows.
  const body = grid.getView().openRowBody(0) as HTMLElement;
  const nested = openGrid({
    renderTo: body,
    height: undefined,
    store: new Store({ data: [{ NO: 'X' }] }),
  });
  const input = document.createElement('input');
  body.append(input);
  await page.getByRole('gridcell', { name: 'X' }).click();
  await userEvent.fill(input, 'Call back');
  expect([seen(), nested.getSelectionModel().getCount()]).toEqual([[], 1]);
  // The row that holds the body must not disturb the columns: the visible ones keep 100 + 2
  // pixels, and the body still spans the inside of the box.
  grid.getColumnModel().setHidden(1, true);
  expect([0, 2].map((column) => cell(1, column).offsetWidth)).toEqual([102, 102]);
  expect(body.offsetWidth).toBe(grid.body.querySelector('.vq-grid-box')?.clientWidth);
  // The body stays below its row, wherever that goes.
  grid.getStore().sort('NO', 'DESC');
  // Descending order takes the first of six rows to position 5, and the new value changes that row
  // once more. The typed text survives only if the same body element is kept instead of being
  // built again.
  grid.getStore().getAt(5)?.set('CITY', 'Goa');
  expect([grid.getView().getRowBody(5) === body, input.value]).toEqual([true, 'Call back']);
  expect(cell(5).closest('tr')?.nextElementSibling?.contains(body)).toBe(true);
  // Loading without the second argument replaces the rows, so the open body is closed, once, and
  // its content leaves the page.
  grid.getStore().loadData(orders(2));
  expect([closed.mock.calls.length, input.isConnected]).toEqual([1, false]);
  nested.destroy();
});

test.each([
  '<b data-column-id="AMT">bait</b>',
  '<table class="vq-grid"><tr><td>bait</td></tr></table>',
])('a text in a cell is only a part of it: %s', async (text) => {
  // A SafeString is put in as markup, so these elements really stand inside the cell. A search
  // that stopped at the nearest table cell or column id would find them instead of the grid's own
  // cell in row 2, column 1.
  const renderer = () => new engine.SafeString(cleanMarkup(text));
  grid = openGrid({ cm: [{ dataIndex: 'NO' }, { dataIndex: 'CITY', renderer }] });
  const events = noteEvents('cellclick');
  await page.getByText('bait').nth(2).click();
  expect(events.map(([, , row, column]) => [row, column])).toEqual([[2, 1]]);
});

test('a press on a row that changes meanwhile is still a click', async () => {
  const handler = vi.fn();
  const items = [{ iconCls: 'flaticon-edit', altText: 'Edit', handler }];
  grid = openGrid({ cm: [{ dataIndex: 'CITY' }, { xtype: 'actioncolumn', items }] });
  const events = noteEvents('rowclick');
  // The record changes between press and release. If the pressed button were replaced then, the
  // browser would not send its click to the button, yet the handler and the row event must each
  // come exactly once.
  grid.on('rowmousedown', () => grid.getStore().getAt(2)?.set('CITY', 'Goa'));
  await page.getByRole('button', { name: 'Edit' }).nth(2).click();
  expect([handler.mock.calls.length, events.length, textsOf(grid)[2]]).toEqual([1, 1, 'Goa']);
});

test('headers sort, and the keys reach all that they offer', async () => {
  grid = openGrid();
  const events = noteEvents('sortchange');
  await header('AMT').click();
  await header('AMT').click();
  expect([textsOf(grid)[0], headerElement(2).ariaSort]).toEqual(['N-006', 'descending']);
  expect(events.map(([, , sort]) => sort)).toEqual([
    { field: 'AMT', direction: 'ASC' },
    { field: 'AMT', direction: 'DESC' },
  ]);
  // From the first row, the up arrow leads into the headers and the right arrow on to the second
  // one. Sorting by it has to clear the sort mark of the third.
  rowsOf(grid)[0]?.focus();
  await userEvent.keyboard('{ArrowUp}{ArrowRight}{Enter}');
  expect([headerElement(1).ariaSort, headerElement(2).ariaSort]).toEqual(['ascending', null]);
  await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
  await expect.element(item('Sort ascending')).toHaveFocus();
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(headerElement(1).ariaSort).toBe('descending');
  expect(document.activeElement).toBe(headerElement(1));
  // The focus belongs to the column, not to the position, so it goes along to the front.
  grid.getColumnModel().moveColumn(1, 0);
  expect(document.activeElement).toBe(headerElement(0));
  Object.assign(grid.getColumnModel().columnAt(0) as object, { hasMenu: false });
  await userEvent.keyboard('{Alt>}{ArrowDown}{/Alt}');
  expect(item('Sort ascending').query()).toBeNull();
});

test('the user hides columns until one is left, and locks them', async () => {
  grid = openGrid({ locksColumns: true });
  const openMenu = async (name: string) => {
    await header(name).hover();
    await header(name).getByRole('button').click();
  };
  await openMenu('CITY');
  await item('Lock column').click();
  // Only leading locked columns stay in sight, so locking CITY also moves it to the front.
  expect([ids(), grid.getColumnModel().getLockedCount()]).toEqual([['CITY', 'NO', 'AMT'], 1]);
  await openMenu('CITY');
  await expect.element(item('Lock column')).toHaveAttribute('aria-disabled');
  await item('Columns').click();
  // The first two clicks hide their columns. The third is refused, because AMT is the last one
  // visible, and its tick stays.
  for (const name of ['NO', 'CITY', 'AMT']) await tick(name).click();
  await expect.element(tick('AMT')).toBeChecked();
  await expect.element(tick('CITY')).not.toBeChecked();
  expect(grid.getColumnModel().count(true)).toBe(1);
  expect(cell(0, 2).checkVisibility()).toBe(true);
});

test.each(['ltr', 'rtl'])('the user drags headers and their ends, with %s', (dir) => {
  document.body.dir = dir;
  // In a right-to-left page a column grows towards the left, so the pointer has to travel the
  // other way for the same effect.
  const sign = dir === 'rtl' ? -1 : 1;
  grid = openGrid();
  const events = noteEvents('columnmove', 'columnresize');
  dragBy(headerElement(0).querySelector('.vq-grid-edge') as Element, 30 * sign, 0);
  expect([headerElement(0).offsetWidth, cell(3).offsetWidth]).toEqual([132, 132]);
  const startOf = (column: number) => headerElement(column).querySelector('.vq-grid-start');
  // With column 1 hidden, the handle at the start of column 2 has to resize the nearest visible
  // column before it. That is column 0, which goes from 130 back to 100. The first column has no
  // such handle, as nothing precedes it.
  grid.getColumnModel().setHidden(1, true);
  dragBy(startOf(2) as Element, -30 * sign, 0);
  grid.getColumnModel().setHidden(1, false);
  expect([startOf(0), headerElement(0).offsetWidth]).toEqual([null, 102]);
  // Escape during the drag gives up the new width. The list at the end accordingly has no resize
  // of column 1.
  const broken = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true });
  dragBy(headerElement(1).querySelector('.vq-grid-edge') as Element, 30 * sign, 0, broken);
  expect(headerElement(1).offsetWidth).toBe(102);
  /** Drags the first header over a part of another one. */
  const dragTo = (column: number, part: number) => {
    const { left, top, width } = headerElement(column).getBoundingClientRect();
    const at = { bubbles: true, clientX: left + width * part, clientY: top + 5 };
    headerElement(0).dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    document.dispatchEvent(new MouseEvent('mousemove', at));
    document.dispatchEvent(new MouseEvent('mousemove', at));
    document.dispatchEvent(new MouseEvent('mouseup', at));
  };
  // The parts are counted from the left edge, where a right-to-left header ends, so the two
  // fractions swap.
  const [before, after] = dir === 'rtl' ? [0.8, 0.2] : [0.2, 0.8];
  // Dropped on the near side of AMT, NO lands before it. Once NO is taken out, that place is
  // position 1, not 2.
  dragTo(2, before);
  expect(ids()).toEqual(['CITY', 'NO', 'AMT']);
  dragTo(2, after);
  expect(ids()).toEqual(['NO', 'AMT', 'CITY']);
  // CITY is now last and may not be moved. Dropping another header behind it must do nothing
  // either, so no third move is noted.
  Object.assign(grid.getColumnModel().columnAt(2) as object, { moveable: false });
  dragTo(2, after);
  expect(events).toEqual([
    ['columnresize', 0, 130],
    ['columnresize', 0, 100],
    ['columnmove', 0, 1],
    ['columnmove', 0, 2],
  ]);
});

test('a header whose end is pressed or dragged sorts nothing', async () => {
  grid = openGrid();
  const end = headerElement(1).querySelector('.vq-grid-edge') as HTMLElement;
  end.dataset.testid = 'end';
  const { right, top } = headerElement(1).getBoundingClientRect();
  // Users aim at the line between the headers.
  expect(document.elementFromPoint(right - 1, top + 5)).toBe(end);
  const edge = page.getByTestId('end');
  await edge.click();
  await userEvent.dragAndDrop(edge, header('AMT'), { targetPosition: { x: 60, y: 10 } });
  expect([grid.getStore().sortInfo, headerElement(1).offsetWidth > 150]).toEqual([undefined, true]);
  // The column can't get so narrow, so at the end the pointer is over its title.
  await userEvent.dragAndDrop(edge, header('CITY'), { targetPosition: { x: 10, y: 10 } });
  // Press and release now both fall within one header, so the browser sends that header a click,
  // which must not sort. The width stops at the least of 25, plus 2 for the frame.
  expect([grid.getStore().sortInfo, headerElement(1).offsetWidth]).toEqual([undefined, 27]);
});

test('a header stands over several columns, which move, lock and share their width', async () => {
  const fields = ['NO', 'NET', 'TAX', 'CITY'];
  const childs = [{ id: 'NET' }, { id: 'TAX' }];
  const cm = new ColumnModel({
    columns: fields.map((id) => ({ id, header: id, dataIndex: id, sortable: true })),
    grpColumns: [{ id: 'NO' }, { id: 'SUMS', header: 'Amounts', childs }, { id: 'CITY' }],
  });
  grid = openGrid({ cm, width: 600, locksColumns: true });
  const group = () => grid.element.querySelector('.vq-grid-group') as HTMLTableCellElement;
  const widths = () => [1, 2].map((column) => cell(0, column).offsetWidth);
  expect([group().offsetWidth, ...widths(), cell(0, 3).offsetWidth]).toEqual([204, 102, 102, 102]);
  await header('TAX').click();
  expect([group().ariaSort, headerElement(2).ariaSort]).toEqual(['ascending', 'ascending']);
  // The columns of a group share a change: 40 pixels make 20 for each, so both measure 100 + 20 +
  // 2 = 122.
  dragBy(headerElement(2).querySelector('.vq-grid-edge') as Element, 40, 0);
  expect(widths()).toEqual([122, 122]);
  cm.setWidth(2, 30);
  // NET goes from 120 to 60, a change of -30 for each column. NET ends at 90, and TAX would end at
  // 0 but is held at 25. What TAX can't give up is not taken from NET.
  dragBy(headerElement(1).querySelector('.vq-grid-edge') as Element, -60, 0);
  expect(widths()).toEqual([92, 27]);
  cm.setWidth(1, 120);
  cm.setWidth(2, 120);

  await header('NET').hover();
  await header('NET').getByRole('button').click();
  await item('Columns').click();
  await tick('Amounts').hover();
  // The group's header shrinks to its one visible column. The group stays ticked while a column of
  // it is shown, and its header is hidden with the last one.
  await tick('TAX').click();
  expect([group().colSpan, group().offsetWidth]).toEqual([1, 122]);
  await expect.element(tick('Amounts')).toBeChecked();
  await tick('NET').click();
  await expect.element(tick('Amounts')).not.toBeChecked();
  expect([group().hidden, cell(0, 3).offsetLeft]).toEqual([true, 102]);
  await tick('TAX').click();
  expect([group().hidden, cm.isHidden(2)]).toEqual([false, false]);
  hideMenus();

  // The positions count groups, not columns. Both columns of the group pass CITY together, and the
  // list of groups is sorted to match.
  cm.moveGroup(1, 2);
  expect([ids(), cm.grpColumns?.map(({ id }) => id)]).toEqual([
    ['NO', 'CITY', 'NET', 'TAX'],
    ['NO', 'CITY', 'SUMS'],
  ]);
  await header('TAX').hover();
  await header('TAX').getByRole('button').click();
  await item('Lock column').click();
  // Locking one column of a group takes the whole group to the front and locks it. NET is still
  // hidden but counts as locked, so the header has to stick by TAX, its first visible column.
  expect([ids(), cm.getLockedCount()]).toEqual([['NET', 'TAX', 'NO', 'CITY'], 2]);
  expect(getComputedStyle(group()).position).toBe('sticky');
});

test('headers and locked columns stay in sight', () => {
  grid = openGrid({ width: 200, height: 80 });
  grid.getColumnModel().setLocked(0, true);
  const { left, top } = headerElement(0).getBoundingClientRect();
  grid.getView().restoreScroll({ left: 80, top: 60 });
  expect(grid.getView().getScrollState()).toEqual({ left: 80, top: 60 });
  expect(headerElement(0).getBoundingClientRect()).toMatchObject({ left, top });
  expect(cell(3).getBoundingClientRect().left).toBe(left);
  // Being inside the box is not enough, since the locked column and the headers cover part of it.
  // The cell has to end up right of the 102 pixels of the one and below the 22 of the other.
  grid.getView().ensureVisible(0, 1);
  expect(cell(0, 1).getBoundingClientRect()).toMatchObject({ left: left + 102, top: top + 22 });
});

test('the columns fill the grid until the user chooses a width', async () => {
  grid = openGrid({ fillColumn: 'AMT', viewSettings: { scrollOffset: 20 }, width: 620 });
  // Of 620 pixels, 20 stay free, so three columns get 200 each. The fill column is one pixel
  // narrower. With one column hidden, the other two get 300.
  await expect.poll(() => headerElement(0).offsetWidth).toBe(200);
  expect(headerElement(2).getBoundingClientRect().width).toBe(199);
  grid.getColumnModel().setHidden(1, true);
  expect(headerElement(0).offsetWidth).toBe(300);
  dragBy(headerElement(0).querySelector('.vq-grid-edge') as Element, 50, 0);
  // Shared out anew, 480 pixels would give 240 to each column. The dragged width of 350 has to
  // stay instead.
  grid.setWidth(500);
  expect(headerElement(0).offsetWidth).toBe(350);
});

test('a grid comes back with its columns and its order', () => {
  const settings = { stateful: true, stateId: 'ORDERS' };
  grid = openGrid(settings);
  grid.getColumnModel().moveColumn(2, 0);
  grid.getColumnModel().setHidden(1, true);
  grid.getStore().sort('AMT', 'DESC');
  grid.destroy();
  grid = openGrid(settings);
  expect([ids(), textsOf(grid)[0]]).toEqual([['AMT', 'NO', 'CITY'], '60']);
  expect(grid.getColumnModel().isHidden(1)).toBe(true);
  // The session storage outlasts both grids, so its entries would still be there for later tests.
  sessionStorage.clear();
});

test('a grid that has ended leaves nothing behind', () => {
  const count = () => [document.querySelectorAll('*').length, document.adoptedStyleSheets.length];
  grid = openGrid();
  // The first grid comes and goes before anything is counted. What is created once on first use
  // and then kept is thus part of both counts.
  grid.destroy();
  const before = count();
  grid = openGrid();
  grid.getView().openRowBody(0);
  // The open row body and the menu are left as they are, so that destroying the grid has to remove
  // them too.
  headerElement(0).querySelector('button')?.click();
  grid.destroy();
  expect(count()).toEqual(before);
});
