/*
 * Clicks, presses keys and calls methods on grids in a real browser to check how rows are
 * selected, by themselves, with check boxes and with a radio button. Each test puts its grid into
 * the shared `grid`, which the helpers read and the hook after the test destroys. `press` turns a
 * short text into clicks, `selected` asks the model and `marked` asks the drawn rows, so a test
 * that compares both also notices a model and a table that disagree.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Row } from '../data/row';
import { Store } from '../data/store';
import { CheckSelection } from './checkSelection';
import { openGrid, orders, rowsOf } from './gridFixture';
import type { GridPanel } from './gridPanel';
import { RadioSelection } from './radioSelection';
import { RowSelection } from './rowSelection';

let grid: GridPanel;

/**
 * Gives ids in the order of selection, so a test can tell a range drawn upwards from one drawn
 * downwards.
 */
const selected = () =>
  grid
    .getSelectionModel()
    .getSelections()
    .map((row) => Number(row.id));
/**
 * Gives places in the table, counted from 1. They equal the ids only while the rows stand in their
 * first order.
 */
const marked = () =>
  rowsOf(grid)
    .filter((row) => row.ariaSelected === 'true')
    .map((row) => Number(row.dataset.rowIndex) + 1);

/** Presses rows by their numbers. "+" is with Shift, "^" with Ctrl and "x" with the right button. */
async function press(steps: string): Promise<void> {
  for (const step of steps.split(' ')) {
    // Only the first character is the row number, so it must be one digit and stand before the
    // signs, as in "2+^".
    const line = page.getByRole('row', { name: `N-00${step[0]}` });
    const modifiers = [
      ...(step.includes('+') ? (['Shift'] as const) : []),
      ...(step.includes('^') ? (['ControlOrMeta'] as const) : []),
    ];
    await line.click({ modifiers, button: step.includes('x') ? 'right' : 'left' });
  }
}

beforeEach(() => page.viewport(900, 700));

// A test that assigned no grid would destroy the one before it a second time.
afterEach(() => {
  grid.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

// In "3 5+ 1+" the first range is 3, 4, 5. The model then puts `last` back to row 3, so the next
// range runs 3, 2, 1 instead of beginning at 5.
test.each([
  ['a press adds a row, and a second one takes it out', {}, '1 3 1', [3]],
  ['Shift selects from the row pressed last', {}, '5 2 4+', [2, 3, 4]],
  ['Shift begins at the same row again', {}, '3 5+ 1+', [3, 2, 1]],
  ['Ctrl and Shift add a range', {}, '6 1 2+^', [6, 1, 2]],
  ['Shift without a row before it adds one', {}, '4+', [4]],
  ['the other buttons select nothing', {}, '2 3x', [2]],
  ['only one row can be selected', { singleSelect: true }, '1 3 4+', [4]],
  ['the only selected row can be left', { singleSelect: true }, '3 3', []],
])('%s', async (_, settings, steps, expected) => {
  grid = openGrid({ selectionModel: new RowSelection(settings) });
  await press(steps);
  expect(selected()).toEqual(expected);
  // Sorts a copy, since the marks come from top to bottom. The default sort compares texts, which
  // suffices for single digits.
  expect(marked()).toEqual([...expected].sort());
});

test('after a double click the row is selected, whatever it was before', async () => {
  grid = openGrid();
  // In the first round the first press selects the row and the second leaves it. In the second
  // round the first press deselects it, so the second must select it again.
  for (const before of [[], [2]]) {
    expect(selected()).toEqual(before);
    await page.getByRole('row', { name: 'N-002' }).dblClick();
  }
  expect(selected()).toEqual([2]);
});

test.each<[change: string, apply: (store: Store) => void]>([
  ['a colleague has added a record', (store) => store.loadData([...orders(1, 9), ...orders(6)])],
  ['the list is sorted', (store) => store.sort('NO', 'DESC')],
])('the keys go on at the same record after %s', async (_, apply) => {
  grid = openGrid();
  grid.getView().focusRow(1);
  apply(grid.getStore());
  // The space bar toggles the focused row. After the descending sort, index 1 holds record 5, so a
  // focus that stayed by index would select that one.
  await userEvent.keyboard(' ');
  expect(selected()).toEqual([2]);
});

// In the third case the second step up asks for index -1, which has no record, so the range stays
// 2, 1. In the last, Ctrl moves the focus alone and each space adds a row.
test.each([
  ['{ArrowDown}{ArrowDown}', [3]],
  ['{ArrowDown}{ArrowDown}{Shift>}{ArrowDown}{ArrowDown}{/Shift}', [3, 4, 5]],
  ['{ArrowDown}{Shift>}{ArrowUp}{ArrowUp}{/Shift}', [2, 1]],
  ['{Control>}{ArrowDown}{ArrowDown}{/Control} {Control>}{ArrowDown}{/Control} ', [3, 4]],
])('the keys %s select rows', async (keys, expected) => {
  grid = openGrid();
  await userEvent.keyboard('{Tab}');
  await userEvent.keyboard(keys);
  expect(selected()).toEqual(expected);
  expect(document.activeElement).toBe(rowsOf(grid)[(expected.at(-1) ?? 0) - 1]);
  grid.getStore().loadData(orders(1));
  expect(document.activeElement).toBe(rowsOf(grid)[0]);
});

test('after a load, the records that are still there stay selected', () => {
  grid = openGrid();
  const selection = grid.getSelectionModel() as RowSelection;
  const events: unknown[][] = [];
  selection.selectRange(1, 3);
  for (const name of ['rowselect', 'rowdeselect', 'selectionchange']) {
    selection.on(name, (_selection, row) => events.push([name, row]));
  }
  grid.getStore().sort('NO', 'DESC');
  // The ids keep their order while their places turn round. No event comes, because the rows are
  // selected again silently and their count is unchanged.
  expect([selected(), marked(), events]).toEqual([[2, 3, 4], [3, 4, 5], []]);
  grid.getStore().loadData(orders(6, 3));
  // Record 2 is gone, so the count falls from 3 to 2 and a single "selectionchange" follows.
  // Record 3 is still the first selected, now at index 5.
  expect([selected(), marked(), selection.getSelectedIndex()]).toEqual([[3, 4], [5, 6], 5]);
  selection.lock();
  selection.clearSelections();
  selection.selectRow(0);
  selection.unlock();
  // A refusal comes before the old selection is cleared, so records 3 and 4 must remain.
  selection.on('beforerowselect', () => false);
  selection.selectRow(0);
  expect([selected(), events]).toEqual([[3, 4], [['selectionchange', undefined]]]);
});

test('a range begins at the same record when rows before it come and go', async () => {
  grid = openGrid();
  const store = grid.getStore();
  const selection = grid.getSelectionModel() as RowSelection;
  await press('4');
  // Record 4 moves from index 3 to 2, and the insertion below moves it back to 3. `last` has to
  // follow both times.
  store.remove(store.rows[0] as Row);
  await press('5+');
  expect(selected()).toEqual([4, 5]);
  store.insert(0, new Row({ NO: 'N-007' }, undefined, 7));
  await press('3+');
  expect(selected()).toEqual([4, 3]);
  selection.selectNext();
  selection.selectPrevious(true);
  expect(selected()).toEqual([5, 4]);
});

const openChecked = (settings: object, total = 6) => {
  const selectionModel = new CheckSelection(settings);
  const store = new Store({ data: orders(6) });
  store.totalLength = total;
  grid = openGrid({
    store,
    selectionModel,
    cm: [selectionModel.column, { id: 'NO', dataIndex: 'NO' }],
  });
  return selectionModel;
};
const all = () => page.getByRole('checkbox', { name: 'Select all' });

test('the box in the header follows the rows, and selects those that are loaded', async () => {
  const selection = openChecked({ selectAllWarningText: 'Not all' }, 7);
  await all().click();
  const warning = page.getByRole('dialog', { name: 'Warning' });
  await expect.element(warning).toHaveTextContent('Not all');
  await warning.getByRole('button').click();
  expect(selection.getCount()).toBe(6);
  await expect.element(all()).toBeChecked();
  await press('2');
  await expect.element(all()).not.toBeChecked();
  // Row 2 is the only one not selected, so removing it makes the selection complete again.
  const [, second] = grid.getStore().rows;
  if (second) grid.getStore().remove(second);
  await expect.element(all()).toBeChecked();
  await all().click();
  expect(selection.getCount()).toBe(0);
});

test('a header without the box for all rows selects none', async () => {
  const selection = openChecked({ selectAllRows: false });
  await page.getByRole('columnheader').first().click();
  expect([all().query(), selection.getCount()]).toEqual([null, 0]);
});

test('with boxes alone, a press on the text of a row selects nothing', async () => {
  const selection = openChecked({ checkOnly: true });
  await page.getByText('N-002').click();
  expect(selection.getCount()).toBe(0);
  // The event must bubble to reach the grid's listener. Its button is 0 by default, the only one
  // that selects.
  rowsOf(grid)[1]
    ?.querySelector<HTMLElement>('.x-grid3-row-checker')
    ?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(marked()).toEqual([2]);
});

test('a lookup forgets the value of a row that is no longer chosen', () => {
  const selection = openChecked({});
  const VALUES = ['N-002', 'N-009', 'N-002'];
  grid.owner = { showselectedRowsinLookUp: { COLUMN_ID: 'NO', VALUES } } as never;
  selection.selectRange(0, 2);
  selection.clearSelections();
  // Only the first of the two equal values goes, and the array itself is changed.
  expect(VALUES).toEqual(['N-009', 'N-002']);
  // The form may have numbers as texts.
  const amounts = { COLUMN_ID: 'AMT', VALUES: ['20', '90'] };
  grid.owner = { showselectedRowsinLookUp: amounts } as never;
  // The row isn't selected any more, but `deselectRow` raises "rowdeselect" all the same.
  selection.deselectRow(1);
  grid.owner = undefined;
  expect(amounts.VALUES).toEqual(['90']);
});

test('a radio button stays pressed', async () => {
  const selectionModel = new RadioSelection();
  const cm = [selectionModel.column, { id: 'NO', dataIndex: 'NO' }];
  grid = openGrid({ selectionModel, cm });
  // The second press on 4 would deselect it in a plain `RowSelection` with `singleSelect`.
  await press('2 4 4');
  expect(marked()).toEqual([4]);
});
