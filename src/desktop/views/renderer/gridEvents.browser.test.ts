/*
 * Tests how a user's actions in a grid become events of its widget. `open` builds a renderer
 * around a registered grid, `press` dispatches mouse events in its cells, and a replaced
 * `fireEvent` collects in `events` what the widget would raise. Since clicks wait 300 ms for a
 * second one, time is faked, and a test has to advance it before it looks at `events`.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { Emitter } from '../../toolkit/base/emitter';
import { Store } from '../../toolkit/data/store';
import { ColumnModel } from '../../toolkit/grid/columnModel';
import { GridPanel } from '../../toolkit/grid/gridPanel';
import '../../controls/columns/columns';
import { gridIdOf } from '../../widgets/header/headerId';
import { registerView } from '../registerView';
import type { RendererSettings, ViewSettings } from '../view';
import { MultiViewRenderer } from './renderer';

/**
 * Both `false` and the text 'N' stand for a box without a tick.
 */
const rows = [
  { NO: 'N-001', CITY: 'Pune', PAID: false },
  { NO: 'N-002', CITY: 'Goa', PAID: 'N' },
  { NO: 'N-003', CITY: 'Pune', PAID: false },
];

const columns = [
  { dataIndex: 'NO' },
  { dataIndex: 'PAID', xtype: 'varnelcheck' },
  { dataIndex: 'CITY', xtype: 'contextcolumn' },
];

let widget: Emitter & { enableEnterkey?: boolean };
let events: unknown[][];
let renderer: MultiViewRenderer;
let grid: GridPanel;

class OrdersGrid extends GridPanel {
  constructor({ widgetId }: ViewSettings) {
    // Ticks change values of the rows, so the store gets copies and `rows` stays fit for
    // comparison.
    const store = new Store({ data: rows.map((row) => ({ ...row })) });
    // The renderer finds the grid by this id. Without it, no events would reach the widget.
    super({ id: gridIdOf(widgetId), store, cm: new ColumnModel(columns) });
    this.own(() => store.destroy());
  }
}

beforeAll(() => registerView('LIST', OrdersGrid));

/** Shows the orders in a widget. */
function open(md: Partial<ViewMetadata> = {}): void {
  const VIEW_MD = { FLD_VIEW_TYPE: 'LIST', FLD_SELECTION_TYPE: 'ROW_MULTIPLE', ...md };
  const conf = { viewConf: { VIEW_MD }, itemId: 'W1', mvConf: widget };
  renderer = new MultiViewRenderer(conf as unknown as RendererSettings);
  renderer.render(document.body);
  grid = renderer.view as unknown as GridPanel;
}

/** Raises the events of a user's action in a cell. */
function press(names: string[], row: number, column = 0): void {
  for (const name of names) {
    // The cell is looked up for each event, so one that was drawn anew in between is still found.
    const cell = grid.getView().getCell(row, column);
    cell?.dispatchEvent(new MouseEvent(name, { bubbles: true }));
  }
}

const click = (row: number, column?: number) => press(['mousedown', 'click'], row, column);
/**
 * Like a browser, this sends two clicks before the double click, which then has to cancel their
 * wait.
 */
const doubleClick = (row: number) => press(['click', 'click', 'dblclick'], row);

const names = () => events.map(([name]) => name);

beforeEach(() => {
  vi.useFakeTimers();
  events = [];
  widget = new Emitter();
  // The events are only recorded here, and no listener of the widget runs.
  vi.spyOn(widget, 'fireEvent').mockImplementation((...given) => {
    events.push(given);
    return true;
  });
});

afterEach(() => {
  renderer.destroy();
  vi.useRealTimers();
});

test('clicks on two cells in quick succession both count, each with its own row', () => {
  open();
  click(1);
  vi.advanceTimersByTime(400);
  click(2);
  vi.advanceTimersByTime(400);
  expect(events).toEqual([
    ['cellclick', 'NO', 'N-002', rows[1], 1],
    ['rowclick', 1, rows[1], grid],
    ['cellclick', 'NO', 'N-003', rows[2], 2],
    ['rowclick', 2, rows[2], grid],
  ]);
});

test('a script that only selects a row by a click of its own raises no click on the cell', () => {
  open();
  // The fifth argument counts by its presence, so even `false` marks the call as one by code.
  renderer.cellSingleClickHandler(grid, 1, 0, null, false);
  vi.advanceTimersByTime(400);
  expect(events).toEqual([]);
  renderer.cellSingleClickHandler(grid, 2, 0, null);
  // A double click is raised at once, while the click on the other row still waits. That is why it
  // comes first.
  renderer.rowDblClickHandler(grid, 0);
  vi.advanceTimersByTime(400);
  expect(names()).toEqual(['rowdblclick', 'cellclick']);
});

test('a second click on a cell counts after a second', () => {
  open();
  // The clicks fall at 0, 500 and 1100 ms. The first one blocks its cell until 1000, so the second
  // is dropped and the third counts.
  for (const pause of [500, 600, 400]) {
    click(0);
    vi.advanceTimersByTime(pause);
  }
  expect(names().filter((name) => name === 'cellclick')).toHaveLength(2);
});

test('a double click is no click, and the next one on its cell counts after three seconds', () => {
  open();
  doubleClick(0);
  vi.advanceTimersByTime(1500);
  // At 1500 ms the cell still rests from the first double click, until 3000. The row has no such
  // pause, so only its event comes again.
  doubleClick(0);
  vi.advanceTimersByTime(400);
  expect(events).toEqual([
    ['celldblclick', 'NO', 'N-001', rows[0]],
    ['rowdblclick', 0, rows[0], grid],
    ['rowdblclick', 0, rows[0], grid],
  ]);
});

test('each tick counts, and tells of the value before it', () => {
  open();
  click(0, 1);
  click(1, 1);
  vi.advanceTimersByTime(300);
  const ticked = events.filter(([name]) => name === 'cellDataChangeHandler');
  // The fourth value, cut off here, is the list of changed rows.
  expect(ticked.map(([, ...given]) => given.slice(0, 3))).toEqual([
    ['PAID', false, { ...rows[0], PAID: true }],
    ['PAID', 'N', { ...rows[1], PAID: true }],
  ]);
  // Index 4 includes the event's name. By the second tick, both rows have changed.
  expect(ticked[1]?.[4]).toHaveLength(2);
});

test('a drill-down comes before the click, and code can select a row without a click', () => {
  open({ FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO', FLD_DD_REQ_IND: 'Y' }], FLD_SELECTION_TYPE: '' });
  click(0);
  // The trailing `false` marks a selection by code: the drill-down still comes, but no click.
  grid.fireEvent('cellclick', grid, 1, 0, {}, false);
  // This cell is in a context column, which raises neither of the two.
  click(2, 2);
  vi.advanceTimersByTime(300);
  expect(names()).toEqual(['drilldown', 'cellclick', 'drilldown']);
  expect(events[0]).toEqual(['drilldown', 'N-001', 'NO', rows[0]]);
});

test('Enter clicks the first cell of the selected row, where the widget wants it', () => {
  open();
  const selection = grid.getSelectionModel();
  const enter = () => {
    const key = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true });
    grid.getView().getRow(0)?.dispatchEvent(key);
  };
  // Nothing is selected yet and the widget hasn't asked for the key, so this raises nothing.
  enter();
  selection.selectRow(0);
  enter();
  widget.enableEnterkey = true;
  enter();
  // The same row rests for three seconds after Enter, so this repeat is dropped. Row 1 has a pause
  // of its own and counts at once, though the key is still pressed in row 0.
  enter();
  selection.selectRow(1);
  enter();
  expect(events).toEqual([
    ['cellclick', 'NO', 'N-001', rows[0]],
    ['cellclick', 'NO', 'N-002', rows[1]],
  ]);
});

test('a group stands for its selected record, else for its first row', () => {
  open();
  grid.getSelectionModel().selectRow(2);
  const store = grid.getStore();
  // Row 0 is the first one in Pune, but the selected row 2 belongs there too and wins. For Goa the
  // selection doesn't fit, so its first row is taken.
  grid.fireEvent('groupcontextmenu', grid, 'CITY', 'Pune', 'event');
  grid.fireEvent('groupcontextmenu', grid, 'CITY', 'Goa', 'event');
  grid.fireEvent('groupdblclick', grid, 'CITY', 'Goa', 'event');
  expect(events).toEqual([
    ['contextclick', 'CITY', 'Pune', store.getAt(2), 'event', true],
    ['contextclick', 'CITY', 'Goa', store.getAt(1), 'event', true],
    ['celldblclick', 'CITY', 'Goa', store.getAt(1), 'event'],
    ['rowdblclick', store.getAt(1), store.getAt(1), 'event'],
  ]);
});

test('a click waits for no grid that has gone', () => {
  open();
  click(0);
  // The wait is a timer of the grid and ends with it, so the click is never raised.
  grid.destroy();
  vi.advanceTimersByTime(300);
  expect(events).toEqual([]);
});
