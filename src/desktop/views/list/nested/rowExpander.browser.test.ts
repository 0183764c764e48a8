/*
 * Runs a RowExpander in a real grid and checks what is on the page as well as the events. open()
 * creates the expander, hooks a log to its four events and then builds the grid. Each test calls
 * open() itself, because the settings differ, while the log is emptied before each test and the
 * grid destroyed after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openGrid, orders, textsOf } from '../../../toolkit/grid/gridFixture';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import { type ExpanderSettings, RowExpander } from './rowExpander';

let grid: GridPanel;
let expander: RowExpander;
let heard: string[];

const events = ['beforeexpand', 'expand', 'beforecollapse', 'collapse'];

/** Opens a list of orders. Below each row it shows the city of the order. */
function open(settings: ExpanderSettings = {}): void {
  expander = new RowExpander({ tpl: '<p>{CITY}</p>', ...settings });
  for (const name of events) {
    expander.on(name, (_expander, _record, body: HTMLElement, row: number) => {
      // The text is read during the event, so it shows that the body is filled before
      // "beforeexpand" and still there at "collapse".
      heard.push(`${name} ${row} ${body.textContent}`);
    });
  }
  // The expander is given twice: as a column it draws the signs, and as a plug-in its init()
  // connects it to the grid.
  grid = openGrid({ cm: [expander, { id: 'NO', dataIndex: 'NO' }], plugins: [expander] });
}

const signs = () => [...grid.element.querySelectorAll<HTMLElement>('.x-grid3-row-expander')];
const press = (row: number) => userEvent.click(signs()[row] as HTMLElement);
const openRows = () => signs().filter(({ ariaExpanded }) => ariaExpanded === 'true').length;
const bodies = () => [...grid.element.querySelectorAll('p')].map(({ textContent }) => textContent);

beforeEach(() => {
  heard = [];
});
afterEach(() => grid.destroy());

test('a press on the sign opens and closes the body below a row, and a double click opens it', async () => {
  open();
  // The second press of the double click is ignored. Otherwise it would close the row again.
  await userEvent.dblClick(signs()[1] as HTMLElement);
  expect([bodies(), openRows()]).toEqual([['Agra'], 1]);
  expect(grid.view.getRow(1)?.className).toContain(`x-${expander.id}-grid3-row-expanded`);
  await press(1);
  expect([bodies(), openRows()]).toEqual([[], 0]);
  expect(heard).toEqual(events.map((name) => `${name} 1 Agra`));
});

test('the side arrows open and close the row that has the focus', async () => {
  open();
  grid.view.focusRow(0);
  // The second arrow to the right changes nothing, as the row is already open.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  expect(bodies()).toEqual(['Pune']);
  await userEvent.keyboard('{ArrowLeft}');
  expect(bodies()).toEqual([]);
});

test('a listener can keep a row closed, or open', () => {
  open();
  let isRefused = true;
  for (const name of ['beforeexpand', 'beforecollapse']) expander.on(name, () => !isRefused);
  expander.expandRow(0);
  // The body is opened and filled before the listener is asked, so a refusal has to remove it
  // again.
  expect([bodies(), openRows()]).toEqual([[], 0]);
  isRefused = false;
  expander.expandRow(0);
  isRefused = true;
  expander.collapseRow(0);
  expect([bodies(), openRows()]).toEqual([['Pune'], 1]);
});

test('only in a tree are there leaves, which have no sign and stay closed', () => {
  open({ treeLeafProperty: 'NO' });
  // A leaf property alone makes no leaves: isLeaf() also needs actAsTree.
  expect(signs()).toHaveLength(6);
  grid.destroy();
  open({ actAsTree: true, treeLeafProperty: 'NO' });
  expander.expandRow(0);
  expect([signs().length, heard]).toEqual([0, []]);
  expect(grid.view.getRow(0)?.className).toContain('x-grid-expander-leaf');
});

test('open rows outlast a drawing, and a load closes them', () => {
  open();
  expander.expandRow(2);
  grid.view.refresh();
  // The open state is kept by record id, not in the elements, so the new drawing can restore it.
  expect([bodies(), openRows()]).toEqual([['Pune'], 1]);
  grid.store.loadData(orders(6));
  expect([bodies(), openRows(), textsOf(grid, 1).length]).toEqual([[], 0, 6]);
});

test('closing a row destroys the grids in it, the innermost first, and so does the end', () => {
  open();
  const ended: string[] = [];
  function nest(): void {
    expander.expandRow(0);
    let body = grid.view.getRowBody(0);
    for (const name of ['outer', 'inner']) {
      const nested = openGrid({ renderTo: body });
      nested.on('beforedestroy', () => void ended.push(name));
      // The next grid goes into a row of this one, so "inner" lies within "outer".
      body = nested.view.openRowBody(0);
    }
  }
  nest();
  expander.collapseRow(0);
  // Grids are collected in document order and destroyed in reverse, so the inner one ends first.
  // The grid of the expander is left out.
  expect([ended, grid.isDestroyed]).toEqual([['inner', 'outer'], false]);
  nest();
  grid.destroy();
  expect(ended).toEqual(['inner', 'outer', 'inner', 'outer']);
});

test('the end of a grid leaves alone the one that replaces it', () => {
  open();
  const next = openGrid({ id: grid.id });
  grid.destroy();
  // Both grids share an id, so the expander also compares the element before it destroys a grid
  // found by that id.
  expect(next.isDestroyed).toBe(false);
  next.destroy();
});
