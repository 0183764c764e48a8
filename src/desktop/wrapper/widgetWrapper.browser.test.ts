/*
 * Drives a widget through its wrapper, as business code would, with a real grid in a browser page.
 * Before each test a view type that shows three rows is set up as widget NOTES inside a titled
 * panel, and the wrapper is taken from the widget registry. The tests call the wrapper and then
 * look at the visible cells, the selection, the classes of elements, or at spies on the header.
 * The grid, frame, panel, wrapper and error spy are module variables that are filled anew for each
 * test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import { Store } from '../toolkit/data/store';
import { ColumnModel } from '../toolkit/grid/columnModel';
import { GridPanel } from '../toolkit/grid/gridPanel';
import { Panel } from '../toolkit/panel/panel';
import { registerView } from '../views/registerView';
import type { ViewSettings } from '../views/view';
import { systemView, viewMd } from '../widgets/header/headerFixture';
import { gridIdOf } from '../widgets/header/headerId';
import { QMM } from '../widgets/multiView/multiViewModel';
import { WidgetManager } from '../widgets/multiView/widgetManager';
import type { WidgetWrapper } from './widgetWrapper';
import './widgetWrapper';

/**
 * Tests refer to these rows by position: index 1 is N-002 and index 2 is N-003. A new order would
 * break their expected results.
 */
const data = [
  { NO: 'N-001', CITY: 'Pune' },
  { NO: 'N-002', CITY: 'Goa' },
  { NO: 'N-003', CITY: 'Agra' },
];

/**
 * Filled by the constructor of OrderView and not by the setup itself, so it is usable once the
 * widget has built its view.
 */
let grid: GridPanel;
let frame: Panel;
let panel: WidgetManager['mv'];
let widget: WidgetWrapper;
let error: ReturnType<typeof vi.spyOn>;

/**
 * The constructor receives the widget's id and derives the grid's id from it with the header's own
 * helper, then leaves the grid in the module variable for the tests.
 */
class OrderView extends Panel {
  constructor({ widgetId }: ViewSettings) {
    // NO is the key of a record. The tests that update or delete by copies of records depend on
    // it.
    const store = new Store({ data, reader: { idProperty: 'NO' } });
    const cm = new ColumnModel(['NO', 'CITY'].map((id) => ({ id, dataIndex: id, header: id })));
    grid = new GridPanel({ id: gridIdOf(widgetId), store, cm });
    super({ header: false, items: [grid] });
  }
}

// Must run before the first setup, which builds a widget whose metadata names this view type.
beforeAll(() => registerView('CLASSIC_GRID', OrderView));

/**
 * Texts come row by row, so three rows of two columns give six entries, and the row at index 1
 * lies at positions 2 and 3. Cells of hidden columns are left out.
 */
const cells = () =>
  [...frame.element.querySelectorAll('td')]
    .filter((cell) => cell.checkVisibility())
    .map(({ textContent }) => textContent);

/**
 * Gives the keys in the order in which the selection model holds them, which need not be the order
 * of the rows.
 */
const selected = () =>
  grid
    .getSelectionModel()
    .getSelections()
    .map((row) => row.get('NO'));

beforeEach(async () => {
  // Keeps the log quiet and records the calls, so that a test can demand either no error or an
  // exact list of them.
  error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  VRB.addBundle('texts', { LBL_ALL: 'Notes' });
  const md: Partial<ViewMetadata> = {
    FLD_VIEW_TYPE: 'CLASSIC_GRID',
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO', FLD_DD_REQ_IND: 'Y' }],
  };
  // The metadata is stored under the same id that the widget manager receives next, and before the
  // manager is built.
  QMM.setViews('NOTES', { VIEW_MD: viewMd('SYSTEM', md), VIEWS_LIST: [systemView] });
  panel = new WidgetManager({ WIDGET_ID: 'NOTES' }).mv;
  frame = new Panel({ title: 'Notes', items: [panel], renderTo: document.body });
  // Three rows of two columns make six cells. Until they are drawn, the variable for the grid may
  // still hold the one from the test before.
  await vi.waitFor(() => expect(cells()).toHaveLength(6));
  widget = widgets.getWidget('NOTES') as unknown as WidgetWrapper;
});

afterEach(() => {
  // The last test has destroyed the frame itself by now, so a second call has to be harmless.
  frame.destroy();
  vi.restoreAllMocks();
});

test('clicks on the cells of a grid reach the widget, each with its own row', async () => {
  const cellclick = vi.fn();
  const rowclick = vi.fn();
  const drilldown = vi.fn();
  VWEH.registerHandler('NOTES', 'drilldown', drilldown);
  VWEH.registerHandler('NOTES', 'cellclick', cellclick);
  VWEH.registerHandler('NOTES', 'rowclick', rowclick);
  await page.getByText('N-002').click();
  await page.getByText('N-003').click();
  // Waiting for the second row click gives the events time to arrive before the calls are
  // compared.
  await vi.waitFor(() => expect(rowclick).toHaveBeenCalledTimes(2));
  // Arguments are the column, the value, the record and the row's index, so a click on N-002
  // reports index 1.
  expect(cellclick.mock.calls).toEqual([
    ['NO', 'N-002', data[1], 1],
    ['NO', 'N-003', data[2], 2],
  ]);
  // A drill-down names the value first and the column second, the reverse of a cell click.
  expect(drilldown.mock.calls[0]).toEqual(['N-002', 'NO', data[1]]);
  expect(rowclick.mock.calls.map(([, row]) => row)).toEqual([data[1], data[2]]);
  // Handlers are kept by widget id, and all tests here use NOTES, so they are taken away again.
  VWEH.unregisterHandler('NOTES', 'drilldown');
  VWEH.unregisterHandler('NOTES', 'cellclick');
  VWEH.unregisterHandler('NOTES', 'rowclick');
});

test('business code sorts a grid and hides its columns', () => {
  widget.sort({ sortBy: 'NO', sortOrder: 'desc' });
  // With CITY hidden one visible cell per row remains, which makes the new order easy to read.
  widget.hide('COLUMN-ID', 'CITY');
  expect(cells()).toEqual(['N-003', 'N-002', 'N-001']);
  // Index 1 is CITY again, so this undoes the hiding by another way of naming the column. The
  // lower-case name shows that letter case does not matter.
  widget.show('column-index', 1);
  // An unknown column changes nothing and is not reported as an error either.
  widget.hide('COLUMN-ID', 'NONE');
  expect(cells()).toHaveLength(6);
  expect(error).not.toHaveBeenCalled();
  // A request without an order and a request of null are both refused: each returns null and logs
  // one error.
  expect([widget.sort({ sortBy: 'NO' }), widget.sort(null)]).toEqual([null, null]);
  expect(error.mock.calls).toEqual([['Invalid input parameter.'], ['Invalid input parameter.']]);
});

test('business code hides the frame of a widget, or its title bar', () => {
  widget.hide('header');
  expect(frame.headerElement?.checkVisibility()).toBe(false);
  widget.show('HEADER');
  expect(frame.headerElement?.checkVisibility()).toBe(true);
  // Without an argument the whole widget is meant, and the panel around it is returned.
  expect([widget.hide() === frame, frame.hidden]).toEqual([true, true]);
  expect([widget.show() === frame, frame.hidden]).toEqual([true, false]);
  expect(error).not.toHaveBeenCalled();
  // Help can be shown but not hidden. The message repeats the name as the caller spelt it,
  // although names are compared in upper case.
  widget.hide('Help');
  expect(error.mock.calls).toEqual([['Invalid / unsupported option: "Help"']]);
});

// Each case asks for rows 2 and 0. Multiple selection takes both in that order, single selection
// takes the first and says so, and an empty type takes none. A text of undefined means that
// nothing may be logged.
test.each([
  ['ROW_MULTIPLE', ['N-003', 'N-001'], undefined],
  ['ROW_SINGLE', ['N-003'], 'Selection type is ROW_SINGLE .Only one row can be selected'],
  ['', [], 'Selection type is null.'],
])('business code selects rows of a grid with the selection "%s"', (selectionType, rows, text) => {
  const info = vi.spyOn(LOGGER, 'info').mockReturnValue();
  // Replaces the type that came from the metadata. The wrapper reads it from the grid at each
  // call, so the change counts at once.
  grid.selectionType = selectionType;
  widget.setSelectedRows([2, 0]);
  expect(selected()).toEqual(rows);
  expect(widget.getSelectedRows()).toHaveLength(rows.length);
  expect(info.mock.calls).toEqual(text ? [[expect.stringContaining(text)]] : []);
});

test('business code marks rows, columns and cells, and reads their marks', () => {
  const columnId = ['CITY'];
  // Row 9 does not exist and is passed over, so reading the same request gives one entry. The
  // doubled space must not yield an empty class name, on which classList.add would throw.
  widget.setStyle({ selector: 'row', rowIndex: [1, 9], className: 'late  urgent' });
  // Given both an id and an index, a change follows the id: CITY is marked and column 0 is not.
  widget.setStyle({
    selector: 'COLUMN',
    columnId,
    columnIndex: [0],
    className: 'a,,b',
    delimiter: ',',
  });
  widget.setStyle({ selector: 'CELL', cells: [{ rowIndex: 2, columnIndex: 0 }], className: 'c' });
  expect(widget.getStyle({ selector: 'ROW', rowIndex: [1, 9] })).toEqual([
    expect.stringMatching(/ late urgent$/),
  ]);
  expect(widget.getStyle({ selector: 'COLUMN', columnId })).toEqual([
    expect.stringMatching(/ a b$/),
  ]);
  // Reading prefers the index where a change prefers the id, so this returns the unmarked column
  // 0.
  expect(widget.getStyle({ selector: 'COLUMN', columnId, columnIndex: [0] })).toEqual([
    expect.not.stringMatching(/ a b$/),
  ]);
  // One cell for each of the three rows, which shows that no second column was marked.
  expect(grid.element.querySelectorAll('.a.b')).toHaveLength(3);
  widget.removeStyle({ selector: 'COLUMN', columnId, className: 'a' });
  expect(grid.element.querySelectorAll('.a')).toHaveLength(0);
  expect(grid.element.querySelector('.c')?.textContent).toBe('N-003');
  // A calendar selector is accepted and gives undefined, while a request without a selector is
  // refused with null.
  expect(widget.getStyle({ selector: 'calendar' })).toBeUndefined();
  expect(widget.setStyle({ className: 'a' })).toBeNull();
});

test('business code changes single records, which it has from the grid', () => {
  widget.setSelectedRows([1]);
  const [record] = widget.getSelectedRows() as object[];
  const SUCCESS = vi.fn();
  const callbackObject = { success: SUCCESS };
  // No operation is named, yet the existing row is changed and not doubled.
  widget.updateStoreData([Object.assign(record as object, { CITY: 'Diu' })], { callbackObject });
  expect(cells().slice(2, 4)).toEqual(['N-002', 'Diu']);
  expect(SUCCESS).toHaveBeenCalledOnce();
  // The operation's name may be in any letter case, as "delete" here and "ADD" below show.
  widget.updateStoreData([record as object], { operation: 'delete' });
  widget.updateStoreData([{ NO: 'N-004', CITY: 'Puri' }], { operation: 'ADD' });
  expect(cells()).toEqual(['N-001', 'Pune', 'N-003', 'Agra', 'N-004', 'Puri']);
});

test('business code also changes records by copies of them, which have the same key', () => {
  widget.updateStoreData([{ NO: 'N-001', CITY: 'Diu' }], { operation: 'UPDATE' });
  // The key alone is enough to delete a record.
  widget.updateStoreData([{ NO: 'N-002' }], { operation: 'DELETE' });
  // No record has the key 4 yet, so without an operation this one is added. The next call brings
  // the key as the text "4" and changes that same row to Hampi, since keys match across number and
  // text.
  widget.updateStoreData([{ NO: 4, CITY: 'Puri' }]);
  widget.updateStoreData([{ NO: '4', CITY: 'Hampi' }]);
  expect(cells()).toEqual(['N-001', 'Diu', 'N-003', 'Agra', '4', 'Hampi']);
});

test('business code reads what the user has changed, and what it has drawn itself', () => {
  // Setting a field on the store's record takes the place of an edit by the user.
  grid.getStore().getAt(1)?.set('CITY', 'Diu');
  // The whole record comes back, with its key, and not just the changed field.
  expect(widget.getModifiedData()).toEqual([{ NO: 'N-002', CITY: 'Diu' }]);
  const drawn = widgets.getWidget('NOTES')?.widgetObject.widgetDOM as JQuery;
  expect(drawn.find('td').text()).toContain('Diu');
});

test('a widget that holds others tells which, refreshes them, and has a title of its own', () => {
  const refresh = vi.spyOn(panel.mvh as NonNullable<typeof panel.mvh>, 'refresh').mockReturnValue();
  const box = new Panel({ title: 'Box' });
  const childWidgets = [{ WIDGET_ID: 'NOTES', CONTAINER_FLAG: 'N' }];
  // A panel with child widgets and no header is what the wrapper takes for a container.
  widgets.setWidgetObject('BOX', Object.assign(box, { mwc: { childWidgets }, widgetId: '' }));
  const holder = widgets.getWidget('BOX');
  expect(holder?.getChildWidgetIds()).toMatchObject(childWidgets);
  expect(widget.getChildWidgetIds()).toEqual([]);
  // The container has no header of its own, so the call travels to the wrapper of NOTES and ends
  // at the spied header.
  holder?.refresh();
  expect(refresh).toHaveBeenCalledOnce();
  holder?.setTitle('Mine');
  expect(box.title).toBe('Mine');
  box.destroy();
});

test('business code filters a view beside the filters of the user', () => {
  const header = panel.mvh as NonNullable<typeof panel.mvh>;
  const apply = vi.spyOn(header, 'applyColumnFilters').mockReturnValue();
  // The user's filter holds number 1, so the script's filter must become number 2 and raise the
  // count to 2.
  vi.spyOn(header, 'getColumnFilters').mockReturnValue({
    FILTER1_FIELD: 'NO',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'N',
    COLUMN_COUNT: 1,
  });
  const city = { columnId: 'CITY', filterType: 'string', filterCondition: 'contains' };
  widget.applyFilter([{ ...city, value: 'Goa' }]);
  expect(apply.mock.calls[0]?.[0]).toMatchObject({
    FILTER1_FIELD: 'NO',
    FILTER2_FIELD: 'CITY',
    FILTER2_VALUE_TXT: 'Goa',
    COLUMN_COUNT: 2,
  });
  // Goa is no amount, so nothing is applied: the count of calls stays at 1 and one error is
  // logged.
  widget.applyFilter([{ ...city, filterType: 'amount', value: 'Goa' }]);
  expect([apply.mock.calls.length, error.mock.calls.length]).toEqual([1, 1]);
});

test('exports, titles and help go to the header', () => {
  const header = panel.mvh as NonNullable<typeof panel.mvh>;
  const exportTemplate = vi.spyOn(header, 'exportTemplate').mockReturnValue();
  const handleToolAction = vi.spyOn(panel, 'handleToolAction').mockReturnValue();
  // No type means PDF, "excel" becomes XLS, and CSV passes unchanged.
  for (const type of [null, 'excel', 'CSV']) widget.exportData(type);
  expect(exportTemplate.mock.calls).toEqual([['PDF'], ['XLS'], ['CSV']]);
  // The tags must appear as plain text, which shows that a title is not read as markup.
  widget.setTitle('<b>Mine</b>');
  expect(frame.headerElement?.textContent).toContain('<b>Mine</b>');
  widget.show('help');
  expect(handleToolAction).toHaveBeenCalledWith('HELP');
});

test('nothing happens once the widget has gone', () => {
  frame.destroy();
  // The sort request is complete on purpose. An incomplete one is refused with null before the
  // wrapper asks whether the widget still exists.
  expect([
    widget.hide(),
    widget.getSelectedRows(),
    widget.sort({ sortBy: 'NO', sortOrder: 'ASC' }),
  ]).toEqual([undefined, undefined, undefined]);
});
