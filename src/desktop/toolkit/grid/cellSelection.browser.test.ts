/*
 * Checks the selection of single cells by pointer, keys and direct calls, and how it holds when
 * the rows of the store change. A test calls open(), which fills the shared `grid` and returns the
 * selection model, and then compares the model's own list with the cells marked in the page.
 * Places are strings of two digits, row before column. The model lists cells in the order of
 * selection and the page in the order of reading, so the two can differ for the same cells.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Row } from '../data/row';
import type { CellPosition } from './cellPositions';
import { CellSelection } from './cellSelection';
import { openGrid, orders } from './gridFixture';
import type { GridPanel } from './gridPanel';

let grid: GridPanel;

/** Writes a position as its row and its column, such as "02". */
const nameOf = ({ row, column }: CellPosition) => `${row}${column}`;
/**
 * Reads just the first two characters, so a step such as "11+^" may carry its signs behind them.
 * Rows and columns above 9 do not fit.
 */
const positionOf = (name: string) => ({ row: Number(name[0]), column: Number(name[1]) });

function open(settings: object = {}): CellSelection {
  const selectionModel = new CellSelection(settings);
  grid = openGrid({ selectionModel });
  return selectionModel;
}

/**
 * An element outside the rows or the cells gives `false` for that half: "0false" is row 0 itself,
 * and "false1" is the header of column 1.
 */
function nameOfElement(element: Element): string {
  const [row, column] = [grid.getView().rowOf(element), grid.getView().columnOf(element)];
  return `${row}${column}`;
}
/**
 * The marks come in document order, row by row, whatever the order of selection was.
 */
const marked = () => [...grid.body.querySelectorAll('td[aria-selected="true"]')].map(nameOfElement);
const focused = () => nameOfElement(document.activeElement as Element);

/** Presses cells. "+" is with Shift, "^" with Ctrl and "x" with the right button. */
async function press(steps: string): Promise<void> {
  // The steps must run one after another, since a press with Shift depends on the cell pressed
  // before it.
  for (const step of steps.split(' ')) {
    const { row, column } = positionOf(step);
    const modifiers = [
      ...(step.includes('+') ? (['Shift'] as const) : []),
      ...(step.includes('^') ? (['ControlOrMeta'] as const) : []),
    ];
    const cell = grid.getView().getCell(row, column) as HTMLElement;
    const button = step.includes('x') ? 'right' : 'left';
    await page.elementLocator(cell).click({ modifiers, button });
  }
}

beforeEach(() => page.viewport(900, 700));

afterEach(() => {
  grid.destroy();
  document.body.replaceChildren();
});

// In the third case, 11 stays the fixed corner: the press on 22 replaces the rectangle up to 00
// and does not extend it. In the fourth, Ctrl keeps 32, which lies outside the new rectangle from
// 00 to 11.
test.each([
  ['a press adds a cell, and a second one takes it out', {}, '21 00 12 00', '21 12'],
  ['Shift selects a rectangle from the cell pressed last', {}, '11 00+', '00 01 10 11'],
  ['a further rectangle begins at the same cell', {}, '11 00+ 22+', '11 12 21 22'],
  ['Ctrl and Shift add a rectangle', {}, '32 00 11+^', '32 00 01 10 11'],
  ['the other buttons select nothing', {}, '11 22x', '11'],
  ['only one cell can be selected', { singleSelect: true }, '11 22 20^', '20'],
  ['the only selected cell can be left', { singleSelect: true }, '11 11', ''],
])('%s', async (_, settings, steps, expected) => {
  const selection = open(settings);
  await press(steps);
  expect(selection.selections.map(nameOf).join(' ')).toBe(expected);
  // Sorting the names gives document order, so "21 12" is compared as "12 21".
  expect(marked().join(' ')).toBe(expected.split(' ').sort().join(' '));
});

test('after a double click the cell is selected', async () => {
  const selection = open();
  // Two separate presses would add the cell and take it out again, so the second click of a double
  // click must not count as such a press.
  await page.elementLocator(grid.getView().getCell(1, 1) as HTMLElement).dblClick();
  expect(selection.selections.map(nameOf)).toEqual(['11']);
});

test.each([
  ['{ArrowRight}', '00', '0false'],
  ['{ArrowDown}{ArrowDown}{ArrowRight}{ArrowRight}{ArrowLeft}', '11', '11'],
  ['{ArrowDown}{ArrowRight}{ArrowRight}{ArrowRight}', '02', '02'],
  ['{ArrowDown}{Shift>}{ArrowRight}{ArrowDown}{ArrowLeft}{/Shift}', '00 10', '10'],
  ['{ArrowDown}{Shift>}{ArrowRight}{ArrowUp}{/Shift}', '00 01', '01'],
  ['{ArrowDown}{Shift>}{ArrowRight}{/Shift}{ArrowUp}', '01', '01'],
  ['{ArrowDown}{ArrowRight}{Control>}{ArrowDown}{ArrowDown}{/Control} ', '01 21', '21'],
  ['{ArrowDown}{ArrowRight} ', '', '01'],
  ['{ArrowDown}{ArrowRight}{ArrowUp}', '01', 'false1'],
])('the keys %s select %s', async (keys, expected, focus) => {
  open();
  await userEvent.keyboard('{Tab}');
  // With Shift, the rectangle runs from the starting cell to the focused one: from 00, right, down
  // and left end with 00 and 10. With Ctrl, only the focus moves, and the space then adds 21 to
  // 01. An arrow up in the top row first reduces several cells to the focused one, and goes to the
  // header only from a single cell.
  await userEvent.keyboard(keys);
  expect([marked().join(' '), focused()]).toEqual([expected, focus]);
});

test('from right to left, the arrows go where they point', async () => {
  document.documentElement.dir = 'rtl';
  open();
  await press('01');
  await userEvent.keyboard('{ArrowLeft}');
  // Reset before the check, so that a failure here does not leave the later tests running from
  // right to left.
  document.documentElement.dir = '';
  expect(marked()).toEqual(['02']);
});

test('a hidden column counts, and leaves the focus in its row', async () => {
  open({ singleSelect: true });
  grid.getColumnModel().setHidden(1, true);
  await press('10');
  // The step selects the hidden cell 11, which cannot take the focus, so its row has it. The next
  // step must still go on from 11 to reach 12.
  await userEvent.keyboard('{ArrowRight}');
  expect([marked(), focused()]).toEqual([['11'], '1false']);
  await userEvent.keyboard('{ArrowRight}');
  expect([marked(), focused()]).toEqual([['12'], '12']);
});

test('steps in the order of reading go on in the next row', () => {
  const selection = open({ singleSelect: true });
  // The elements are evaluated from left to right, so the marks are read after the step. Without a
  // selected cell there is nothing to step from, and the result is false.
  const steps = () => [selection.selectRight(), marked().join()];
  expect(steps()).toEqual([false, '']);
  selection.selectCell(positionOf('02'));
  expect(steps()).toEqual([true, '10']);
  expect([selection.selectDown(), marked()]).toEqual([true, ['20']]);
  expect([selection.selectLeft(), marked()]).toEqual([true, ['12']]);
  // From 12 the steps up end on 00, not on 02. The second one finds no row above and returns
  // false.
  expect([selection.selectUp(), selection.selectUp(), marked()]).toEqual([true, false, ['00']]);
  // With `singleSelect` the last cell, 52, is the one that remains, and no step to the right is
  // left from there.
  selection.selectAll();
  expect([marked(), steps()]).toEqual([['52'], [false, '52']]);
});

test('selected cells keep their mark and the focus as rows come, change and go', async () => {
  const selection = open();
  const store = grid.getStore();
  await press('00 31 52');
  // The first press takes 31 out and the second adds it again, which puts it behind 52 in the
  // order of selection and gives it the focus.
  await press('31 31');
  store.getAt(3)?.set('CITY', 'Goa');
  expect([marked(), focused()]).toEqual([['00', '31', '52'], '31']);
  // The new row pushes 31 and 52 down to 41 and 62, while 00 lies above it and stays. Removing row
  // 0 then drops 00 and moves the others back up.
  store.insert(1, new Row({ NO: 'N-007' }));
  expect(marked()).toEqual(['00', '41', '62']);
  store.remove(store.rows[0] as Row);
  expect([marked(), focused()]).toEqual([['31', '52'], '31']);
  // The records come in the order of selection, so the one of row 5 stands before the one of row
  // 3.
  expect(selection.getSelections().map(({ id }) => id)).toEqual([6, 4]);
  store.sort('NO', 'DESC');
  expect([marked(), focused()]).toEqual([['31', '52'], '31']);
  // Only the rows 0 to 3 exist now, so 52 is dropped from the list as well as from the page.
  store.loadData(orders(4));
  expect([marked(), selection.selections.map(nameOf)]).toEqual([['31'], ['31']]);
});

test('a refused cell and a locked selection stay as they are', () => {
  const selection = open({ singleSelect: true });
  const events: unknown[] = [];
  selection.selectCell(positionOf('11'));
  for (const name of ['cellselect', 'celldeselect', 'selectionchange']) {
    // Added after 11 is selected, so the list stays empty unless one of the refused calls below
    // fires an event.
    selection.on(name, () => events.push(name));
  }
  selection.lock();
  selection.selectAll();
  selection.clearSelections();
  selection.unlock();
  selection.deselectCell(positionOf('00'));
  // There is no row 9. With `singleSelect`, a refused cell must not cost the selected one its
  // place, so 11 has to remain.
  selection.selectCell(positionOf('93'));
  // Added last, because it would otherwise refuse the earlier calls too and hide whether they are
  // turned down for their own reasons.
  selection.on('beforecellselect', () => false);
  selection.selectCell(positionOf('00'));
  expect([marked(), events]).toEqual([['11'], []]);
});
