/*
 * Runs grouped lists in a real browser against a test server whose records each test may replace.
 * A test opens a list, acts on it by events, keys or calls of the store, and compares what the
 * page then shows. The small readers below query the page anew at each call, because drawing may
 * replace the lines. The variables list and grid belong to the list opened last, which is
 * destroyed after each test.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Fields } from '#core/store/storeRecord';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { Row } from '../../../toolkit/data/row';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import type { GroupGrid } from './groupGrid';
import './groupGrid';

askTestServer();

/**
 * As markup this picture would fail to load and set window.hit. Titles have to show it as plain
 * text.
 */
const hostile = '<img src=x onerror="window.hit=1">';

let list: ReturnType<typeof openList>;
let grid: GroupGrid;

function open(view: Partial<ViewMetadata> = {}): void {
  const settings: Partial<ViewMetadata> = {
    FLD_VIEW_TYPE: 'GROUP',
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_GROUPING_COLUMNS: ['CITY'],
    FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO' }, { FLD_COLUMN_ID: 'CITY' }],
  };
  list = openList({ ...settings, ...view });
  grid = list.grid as GroupGrid;
}

const recordOf = (number: number, CITY: unknown) => ({
  NO: `N-${String(number).padStart(3, '0')}`,
  CITY,
});

const lines = () => [...grid.body.querySelectorAll<HTMLElement>('.vq-group-line')];
const titles = () => lines().map(({ textContent }) => textContent);
const opened = () => lines().map(({ ariaExpanded }) => ariaExpanded === 'true');
const numbers = () =>
  [...grid.body.querySelectorAll('td.x-grid3-td-NO')].map(({ textContent }) => textContent);
const links = () => lines().map((line) => line.querySelector<HTMLElement>('a.glink'));
/**
 * The event bubbles, so a press on the link inside a group's line also passes through the line
 * itself.
 */
const press = (element?: Element | null) =>
  element?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, cancelable: true }));
/** A list can't be used while it is covered. */
const uncovered = () => vi.waitFor(() => expect(document.querySelector('.vq-mask')).toBeNull());
const selected = () => grid.getSelectedData().map((record) => (record as Fields).NO);

beforeEach(() => {
  // Groups stand in the order in which their values first occur: Pune with two rows, then Agra,
  // then the text with markup.
  testServer.records = [
    recordOf(1, 'Pune'),
    recordOf(2, 'Agra'),
    recordOf(3, 'Pune'),
    recordOf(4, hostile),
  ];
});

afterEach(() => {
  list.renderer.destroy();
  document.body.dir = '';
});

test('the rows of a group stand together, and the first group opens with each load', () => {
  open({ FLD_INIT_GROUP_STAGE: 'EFA' });
  expect(titles()).toEqual(['CITY: Pune (2)', 'CITY: Agra (1)', `CITY: ${hostile} (1)`]);
  expect([opened(), numbers()]).toEqual([
    [true, false, false],
    ['N-001', 'N-003'],
  ]);
  // The first press closes Pune, which the load had opened, and the second opens Agra.
  for (const line of lines().slice(0, 2)) press(line);
  expect([opened(), numbers()]).toEqual([[false, true, false], ['N-002']]);
  // Moving other columns doesn't change the groups.
  grid.getColumnModel().moveColumn(2, 1);
  expect(opened()).toEqual([false, true, false]);
  // The records now come as 4, 3, 2, 1 and 5, so the groups are the one with markup, Pune, Agra
  // and Goa. The first opens with the load, Pune stays closed and Agra open, and the new Goa
  // starts closed.
  testServer.records = [...testServer.records.reverse(), recordOf(5, 'Goa')];
  grid.reload();
  // Another group is the first one now. The groups that the user has opened or closed stay so.
  expect([titles()[0], opened()]).toEqual([`CITY: ${hostile} (1)`, [true, false, true, false]]);
  expect('hit' in window).toBe(false);
});

test('records that come, change and go move the groups along', () => {
  open({ FLD_INIT_GROUP_STAGE: 'EA' });
  const { store } = grid;
  // N-005 joins the rows of Agra although it is added at the end, and the empty value makes a
  // group of its own, titled with two hyphens.
  store.add([new Row(recordOf(5, 'Agra'), {}), new Row(recordOf(6, ''), {})]);
  expect(numbers()).toEqual(['N-001', 'N-003', 'N-002', 'N-005', 'N-004', 'N-006']);
  expect(titles().at(-1)).toBe('CITY: -- (1)');
  // With its last row a group goes as well, so Agra becomes the first one.
  for (const number of ['N-001', 'N-003']) store.remove(store.find('NO', number) as Row);
  expect([titles()[0], numbers()[0]]).toEqual(['CITY: Agra (2)', 'N-002']);
  const { groupingIndex } = grid.view as never as { groupingIndex: object };
  // The store now holds N-002, N-005, N-004 and N-006. Agra begins at 0, the group with markup at
  // 2 and the empty one at 3.
  expect(Object.values(groupingIndex)).toEqual([0, 2, 3]);
  // The title contains the header of the grouping column, so a new header must reach the groups
  // that are already drawn.
  grid.getColumnModel().setHeader(2, 'Town');
  expect(titles()[0]).toBe('Town: Agra (2)');
  store.removeAll();
  expect(lines()).toEqual([]);
});

test.each([
  ['float', '1234.5', 'AMT: 1,234.50 (1)'],
  ['boolcheck', 'Y', 'AMT: Y (1)'],
] as const)('the title of a group shows a value of the type %s as text', (type, AMT, title) => {
  testServer.records = [{ AMT }];
  open({
    FLD_GROUPING_COLUMNS: ['AMT'],
    FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'AMT', FLD_DATA_TYPE: type }],
  });
  expect(titles()).toEqual([title]);
});

test('the link of a group selects its rows, also in a closed one, and follows the selection', async () => {
  testServer.records = Array.from({ length: 120 }, (_, index) =>
    recordOf(index + 1, index % 2 ? 'Agra' : 'Pune'),
  );
  open();
  const marks = () => links().map((link) => link?.className);
  const [pune, agra] = links();
  // Both groups are closed, and yet their 60 rows each get selected. Neither press opens a group.
  press(agra);
  press(pune);
  expect([selected().length, opened()]).toEqual([120, [false, false]]);
  // A second press on the link of a group that is wholly selected takes its rows out again, which
  // leaves the 60 of Pune.
  press(agra);
  expect([selected().length, selected()[0], marks()]).toEqual([
    60,
    'N-001',
    ['glink selected', 'glink deselected'],
  ]);
  // Row 119 is N-120 of Agra. After this direct change of the selection the links may follow a
  // little later, hence the waiting.
  grid.getSelectionModel().selectRow(119, true);
  grid.getSelectionModel().clearSelections();
  await vi.waitFor(() => expect(marks()).toEqual(['glink deselected', 'glink deselected']));
  grid.getSelectionModel().selectAll();
  await vi.waitFor(() => expect(marks()).toEqual(['glink selected', 'glink selected']));
});

test('where the user selects one row, groups have no links', () => {
  open({ FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  expect([lines().length, links().every((link) => !link)]).toEqual([3, true]);
});

test('a press on a group raises its events, unless it is meant for the link', () => {
  // A record without a city is grouped under the empty text, so the events below carry '' and not
  // undefined.
  testServer.records.push(recordOf(5, undefined));
  open();
  const events: unknown[] = [];
  for (const name of ['mousedown', 'click', 'dblclick', 'contextmenu']) {
    grid.on(`group${name}`, (_grid, field, value) => events.push([name, field, value]));
  }
  const menus = vi.fn();
  grid.owner?.mvConf?.on('contextclick', (field, value, row) => menus(field, value, row?.id));
  // This press on a link must raise no group event. The first one expected below comes from the
  // line of the empty group.
  press(links()[0]);
  const [pune, , , empty] = lines();
  press(empty);
  for (const line of [pune, empty]) {
    line?.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }));
  }
  expect(events).toEqual([
    ['mousedown', 'CITY', ''],
    ['contextmenu', 'CITY', 'Pune'],
    ['contextmenu', 'CITY', ''],
  ]);
  expect(opened()).toEqual([false, false, false, true]);
  // The menu gets the first row of the group, also for Pune, which is closed.
  expect(menus.mock.calls).toEqual([
    ['CITY', 'Pune', 'N-001'],
    ['CITY', '', 'N-005'],
  ]);
});

test.each(['ltr', 'rtl'])('the keys reach groups and rows, with %s', async (direction) => {
  document.body.dir = direction;
  open({ FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  // The key that opens a group points in the reading direction, so the two arrows swap places from
  // right to left.
  const [forward, back] = direction === 'rtl' ? ['Left', 'Right'] : ['Right', 'Left'];
  const focused = () => document.activeElement?.textContent;
  const [pune, agra] = titles();
  await uncovered();
  await userEvent.tab();
  expect(focused()).toBe(pune);
  // The first key opens Pune, and the next two go to N-001 and N-003. Selection follows the focus
  // on rows, but stays with N-003 when the focus moves on to the line of Agra.
  await userEvent.keyboard(`{Arrow${forward}}{ArrowDown}{ArrowDown}`);
  expect([focused(), selected()]).toEqual(['N-003Pune', ['N-003']]);
  await userEvent.keyboard('{ArrowDown}');
  expect([focused(), selected()]).toEqual([agra, ['N-003']]);
  await userEvent.keyboard('{Enter}{ArrowDown}{ArrowUp}{ArrowUp}');
  expect([focused(), opened()]).toEqual(['N-003Pune', [true, true, false]]);
  await userEvent.keyboard(`{ArrowUp}{ArrowUp}{Arrow${back}}{ArrowUp}`);
  // A header cell has no role of its own set, so its tag name shows that the focus has left the
  // rows.
  expect([document.activeElement?.role ?? document.activeElement?.tagName, opened()[0]]).toEqual([
    'TH',
    false,
  ]);
  await userEvent.keyboard('{ArrowDown}');
  grid.reload();
  await uncovered();
  expect(focused()).toBe(pune);
});

test('a double click opens a group, and the space bar selects its rows', async () => {
  open();
  // A double click contains two presses. The second must not close the group that the first has
  // opened.
  await page.getByRole('row', { name: /Pune/ }).dblClick();
  expect(opened()).toEqual([true, false, false]);
  await userEvent.keyboard(' ');
  expect(selected()).toEqual(['N-001', 'N-003']);
});
