/*
 * The tests drive a phone list in a real browser: a test queues the server's answers, opens a list
 * on them, and then acts on it with taps, keys or the methods of its view, renderer and store.
 * What follows is read from the page, the selection, the requests sent and one shared mock that
 * records the events heard by business code. Answers and handlers for the first load have to be
 * set before the list is opened, because opening it starts that load. The registries, the
 * preferences and the templates outlive a test, so changes to them have to be undone.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { Class } from '#core/classes/class';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { ListValue } from '#core/store/listAnswer';
import type { StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { $ } from '#kit/document/jquery';
import type { HeaderEntry } from '#kit/lists/headers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { holdTimers, nextEvent, untilRequested, watchRequests } from '#test/waiting';
import { type Template, templates } from '#workspace/templates/engine';
import { holdTemplate, requestsSent } from '../../views/viewFixture';
import { answerLists, column, openList, parcels } from './listFixture';
import type { ListView } from './listView';

const find = ({ elem }: ListView, selector: string) => $(elem).find<HTMLElement>(selector);
/**
 * The click is sent at once by script, without a check that the element can be seen or reached. A
 * selector that finds nothing is passed over silently, so a wrong one shows up only in a later
 * expectation.
 */
const tap = (view: ListView, selector: string) => find(view, selector)[0]?.click();
const textsOf = (view: ListView, selector: string) =>
  find(view, selector)
    .toArray()
    .map(({ textContent }) => textContent.trim());
/**
 * The texts come in the order of the page, so this checks order as well as presence. The jQuery
 * selector for visible elements leaves out cells without a layout box, so a hidden column or a
 * closed group contributes nothing.
 */
const shownNumbers = (view: ListView) => textsOf(view, '[data-item-id="NO"]:visible');
/** The code for the arrow keys comes only when they are on. It marks a row, and lets the body have the focus. */
const arrowKeys = (view: ListView) =>
  vi.waitFor(() => find(view, 'tbody:has([aria-current])')[0] ?? expect.fail('No arrow keys'));
/**
 * Compares the whole list of numbers, not a part of it, and tries again until it matches or time
 * runs out. The tests use it also to wait for a load to end before they act.
 */
const shows = (view: ListView, ...numbers: string[]) =>
  vi.waitFor(() => expect(shownNumbers(view)).toEqual(numbers));
/**
 * A cell is found by its column and row index together: cell('CITY', 2) looks for the item data
 * "CITY|2". The index belongs to the record and need not be its place on the screen after sorting
 * or removal.
 */
const cell = (id: string, row: number) => `[data-grid-record][data-item-data="${id}|${row}"]`;

/**
 * The box in the head that stands for all rows.
 */
const allRows = '[data-vq-input="rowselection-col"] input';

const heard = vi.fn();
// Handlers are registered for the widget id L1, which the tests share. Without this, a handler
// from one test would still answer in the next, and its calls would be counted there.
beforeEach(() => {
  heard.mockClear();
  for (const event of Object.values(VWEC)) VWEH.unregisterHandler('L1', event);
});
/**
 * Puts the name of the event before its arguments, so that one mock shows the order of different
 * events. Whether rows react to taps and keys can depend on a handler being there when they are
 * drawn, so call this before the drawing that matters.
 */
const hear = (...events: string[]) => {
  for (const event of events) {
    VWEH.registerHandler('L1', event, (...given) => heard(event, ...given));
  }
};

it('a tapped row is selected by its index, and business code hears of cell and row', async () => {
  hear(VWEC.CELL_CLICK, VWEC.ROW_CLICK);
  await answerLists({});
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  // Two taps make four calls, as a tap is told first for the cell and then for the row. The slice
  // below leaves the pair that belongs to row 2.
  for (const row of [0, 2]) tap(view, cell('CITY', row));
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(4));
  const record = expect.objectContaining({ NO: 'N-3', rowIndex: 2 });
  expect(heard.mock.calls.slice(2)).toEqual([
    [VWEC.CELL_CLICK, 'CITY', 'Pune', record],
    [VWEC.ROW_CLICK, 2, record],
  ]);
  // A second tap on a selected row takes it out of the selection, but is still told to business
  // code. Of rows 0 and 2, only row 0 is left, which is N-1.
  tap(view, cell('CITY', 2));
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(6));
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-1' }]);
  expect(find(view, '.vq-row-active')).toHaveLength(1);

  tap(view, allRows);
  expect(view.getSelectedData()).toHaveLength(3);
  // The box in the head is left out, so the first ticked box in the body is tapped, that of N-1.
  // Unticking one row must also untick the box for all.
  tap(view, '.vq-rowselection input[data-item-checker]:checked:not(th *)');
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-2' }, { NO: 'N-3' }]);
  expect(find(view, allRows).prop('checked')).toBe(false);
});

it('a double tap on what lies over a row does not reach the row', async () => {
  hear(VWEC.ROW_CLICK, VWEC.ROW_DBLCLICK);
  await answerLists({});
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  const cover = $('<button style="position: fixed; inset: 0">OK</button>').appendTo('body');
  // The cover goes away with the first click, so the second click of the double tap lands on the
  // row beneath it. That stray click is what the list has to ignore.
  cover.on('click', () => cover.remove());
  const [row] = find(view, cell('CITY', 1));
  const { x = 0, y = 0 } = row?.getBoundingClientRect() ?? {};
  // The position counts from the corner of the cover. As the cover fills the window, the window
  // coordinates of the cell can be used as they are, and 5 pixels more lie inside the cell.
  await userEvent.dblClick(cover[0] as HTMLElement, { position: { x: x + 5, y: y + 5 } });
  // A plain tap on another row gives the test something to wait for. Had the double tap reached
  // row 1, its event would stand before this one in the calls.
  await userEvent.click(find(view, cell('CITY', 2))[0] as HTMLElement);
  await vi.waitFor(() => expect(heard).toHaveBeenCalled());
  expect(heard.mock.calls).toEqual([[VWEC.ROW_CLICK, 2, expect.objectContaining({ NO: 'N-3' })]]);
});

it('the tab key stops at rows on which a tap leads on, and the enter key taps them', async () => {
  await answerLists({});
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  // Without a handler for row taps, and with no selection asked for, a tap leads nowhere, so the
  // rows are no stops for the tab key.
  expect(find(view, '[data-grid-records][tabindex]')).toHaveLength(0);
  hear(VWEC.ROW_CLICK);
  // The handler was registered after the rows had been drawn. They become stops when they are
  // drawn again.
  view.refresh();
  await vi.waitFor(() => expect(find(view, '[data-grid-records][tabindex="0"]')).toHaveLength(3));
  find(view, '[data-grid-records]')[1]?.focus();
  await userEvent.keyboard('{Enter}');
  const record = expect.objectContaining({ NO: 'N-2' });
  expect(heard.mock.calls).toEqual([[VWEC.ROW_CLICK, 1, record]]);
});

// Cells and template rows differ in when they tell of a tap. A tap on a cell is still waiting when
// the records change, and is then dropped; a row from a template has told of its own record N-1 by
// then. In neither case may N-9 be heard.
it.each([
  ['cells', {}, cell('NO', 0), []],
  [
    'a template',
    { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '{{record.0.VALUE}}' },
    '.ws-list-row',
    ['N-1'],
  ],
])('a tap on %s never opens the record that replaces it', async (_, rows, first, opened) => {
  VWEH.registerHandler('L1', VWEC.ROW_CLICK, (_, { NO }) => heard(NO));
  await answerLists({ records: [{ NO: 'N-1' }] });
  const view = openList(rows);
  await vi.waitFor(() => expect(find(view, first)).toHaveLength(1));
  // With the timers held, the new records are sure to arrive before whatever the tap has put off.
  // Running the timers afterwards gives a delayed event its chance to come, so that an empty
  // result means something.
  holdTimers();
  tap(view, first);
  view.postload([{ NO: 'N-9', REC_CURR: 0 }]);
  await vi.runAllTimersAsync();
  expect(heard.mock.calls.flat()).toEqual(opened);
});

it('an order that business code asks for at once comes with the first load', async () => {
  await answerLists({});
  const view = openList();
  // Both calls are made before the first answer is there. They must not add requests: one request
  // goes out, and it already carries the order.
  view.sortColumn('NO', 'DESC');
  view.refresh();
  await shows(view, 'N-1', 'N-2', 'N-3');
  expect(await requestsSent()).toEqual([expect.objectContaining({ sort: 'NO', dir: 'DESC' })]);
});

it('after a failure the list is as before, and the next tap asks for the same page', async () => {
  // The answers are used in turn: page one, the failure, and then page two for the second attempt.
  await answerLists({ total: 100 }, { status: 500 }, { records: [{ NO: 'N-9' }], total: 100 });
  const view = openList({ FLD_RECORDS_PER_PAGE: '3' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  // 100 records at 3 on a page make 34 pages, so 0 and 35 lie just outside the range on either
  // side. Both are refused without a request.
  expect([0, 35].map((page) => view.turnTo(page))).toEqual([false, false]);
  tap(view, '[data-page="2"]');
  expect(view.isLoading).toBe(true);
  // While a request is under way, turning to another page is refused, even to one that exists.
  expect(view.turnTo(3)).toBe(false);
  await vi.waitFor(() => expect(view.isLoading).toBe(false));
  // The page number must go back to 1 along with the records. If it stayed at 2, the list would
  // name a page that it does not show, and the next call could take page 2 for the current one.
  expect(view.renderer.actionParams.currentPage).toBe(1);
  expect(view.getStore()?.getCount()).toBe(3);
  expect(view.turnTo(2)).toBe(true);
  await shows(view, 'N-9');
  // Page two starts at record 3. It is asked for twice, once for the failed attempt and once for
  // the repeat, and the refused calls have left no trace.
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['0', '3', '3']);
});

// Unless the view accumulates, the next page takes the place of the records on show. With the flag
// set, N-4 is added after the three that are there.
it.each([
  [undefined, ['N-4']],
  [true, ['N-1', 'N-2', 'N-3', 'N-4']],
])('with accumulate %s, the next page of the store shows %j', async (accumulate, shown) => {
  await answerLists({ total: 4 }, { records: [{ NO: 'N-4' }], total: 4 });
  const view = openList({ FLD_RECORDS_PER_PAGE: '3' });
  // The flag is set while the first load is still under way, and it matters when the second page
  // arrives.
  view.accumulate = accumulate;
  await shows(view, 'N-1', 'N-2', 'N-3');
  view.getStore()?.loadPaginatedControllerData();
  await shows(view, ...shown);
});

it('only the newest request is answered', async () => {
  // The first answer is held back, so that the second request can overtake it.
  await answerLists({ held: true }, { records: [{ NO: 'N-9' }] });
  // Watching starts before the list is opened, so that the first request is among those waited for
  // below.
  const requests = watchRequests();
  const view = openList();
  await untilRequested('/records');
  expect(view.isLoading).toBe(true);
  view.refresh();
  await shows(view, 'N-9');
  await commands.releaseAnswers('/records');
  // Without this wait the check below could pass simply because the late answer has not arrived
  // yet.
  await requests.untilAnswered();
  expect(shownNumbers(view)).toEqual(['N-9']);
});

it('a page that the list no longer has leads to the first one', async () => {
  // Page 3 at 5 records a page starts at record 10. The answer has no records but a total of 3, so
  // that page does not exist, and the list asks again from record 0.
  await answerLists({ records: [], total: 3 }, {});
  VWEH.registerHandler('L1', VWEC.EXTRA_PARAMS_HDLR, () => ({ currentPage: '3' }));
  const view = openList({ FLD_RECORDS_PER_PAGE: '5' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  expect((await requestsSent()).map(({ start }) => start)).toEqual(['10', '0']);
});

it('business code reads the state of the renderer, and keeps a page for one request', async () => {
  await answerLists({ total: 20 });
  const view = openList({ FLD_RECORDS_PER_PAGE: '5', INITIAL_RECORDS_COUNT: '3' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const { renderer } = view;
  expect([renderer.initialRecords, renderer.perPage]).toEqual([3, 5]);
  expect(renderer.additionalData).toMatchObject({ UNIQUE_COLUMN: 'NO' });
  renderer.arrangeColumns(['SIZE', 'NO', 'CITY']);
  // The order asked for puts SIZE first, yet this copy of the headers keeps the order in which the
  // columns were defined.
  expect(renderer.dupHeaderArrayContent.map(({ _id }) => _id)).toEqual(['NO', 'CITY', 'SIZE']);

  renderer.selectedPageNumber = 3;
  renderer.maintainPageNumber = true;
  // The first page holds 3 records and later ones hold 5. Page 3 therefore starts after 3 + 5 = 8
  // records.
  expect(renderer.prepareParams()).toMatchObject({ currentPage: 3, start: 8, limit: 5 });
  // Preparing the parameters uses up the flag but leaves the number. The next call ignores the
  // number 3 and goes back to page 1 with its smaller limit of 3.
  expect([renderer.selectedPageNumber, renderer.maintainPageNumber]).toEqual([3, false]);
  expect(renderer.prepareParams()).toMatchObject({ currentPage: 1, start: 0, limit: 3 });
});

it('records change on the screen without a request', async () => {
  VRB.appendBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'No parcels' });
  await answerLists({});
  const view = openList({ FLD_TOTAL_RESULT_IND: 'Y' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const total = () => textsOf(view, '[data-count="total"]').map(Number);
  // The total is compared with its own earlier value, as the change is what counts here.
  const [before = 0] = total();
  const store = view.getStore();
  const SUCCESS = vi.fn();
  // The record is matched by its key NO. Markup in the value has to appear as plain text, and the
  // callback gets just the record that was changed, not the whole list.
  store?.updateData([{ NO: 'N-2', CITY: '<b>Delhi</b>' }], { callbackObject: { SUCCESS } });
  expect(textsOf(view, cell('CITY', 1))).toEqual(['<b>Delhi</b>']);
  expect(SUCCESS.mock.calls[0]?.[0].records).toHaveLength(1);
  store?.addData([{ NO: 'N-4', CITY: 'Goa' }]);
  expect(total()).toEqual([before + 1]);
  store?.removeData([{ NO: 'N-1' }]);
  expect(shownNumbers(view)).toEqual(['N-2', 'N-3', 'N-4']);

  const { renderer } = view;
  const CITY = 'Surat &amp; port';
  // Index 2 still means N-3, although the removal of N-1 has moved it up to second place on the
  // screen. Row indexes are not counted anew when a record is removed.
  renderer.updateListAppCellValue('CITY', 2, CITY);
  // The row is found by the raw value of CITY, with its entity. This has to follow the line above,
  // which has just written that value.
  renderer.updateCellValueByColData('SIZE', [{ columnId: 'CITY', columnValue: CITY }], 7);
  expect(textsOf(view, cell('SIZE', 2))).toEqual(['7']);
  // One record counts as modified, the one whose cells were written through the renderer. N-2,
  // updated through the store, and N-4, added there, are not in it.
  expect(view.getModifiedData()).toMatchObject([{ NO: 'N-3', CITY, SIZE: 7 }]);
  store?.replaceData([{ NO: 'N-5' }], { operation: 'REPLACE' });
  expect(shownNumbers(view)).toEqual(['N-5']);
  // Taking away the last record must bring the message for an empty list, and the next record
  // added must remove it again.
  store?.removeData([{ NO: 'N-5' }]);
  expect(textsOf(view, '.no-data')).toEqual(['No parcels']);
  expect(total()).toEqual([0]);
  store?.addData([{ NO: 'N-6' }]);
  expect(shownNumbers(view)).toEqual(['N-6']);
  expect(find(view, '.no-data')).toHaveLength(0);
});

it('the selection keeps up with records that are changed, removed or replaced', async () => {
  await answerLists({});
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  tap(view, allRows);
  const store = view.getStore();
  store?.removeData([{ NO: 'N-1' }]);
  store?.updateData([{ NO: 'N-3', CITY: 'Goa' }]);
  // The selection follows the records: the removed one has left it, and the changed one is there
  // with its new city.
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-2' }, { NO: 'N-3', CITY: 'Goa' }]);
  // The new records are as many as the list had at first, so their rows may look the same by
  // index. None of them may inherit the selection.
  store?.replaceData([{ NO: 'N-5' }, { NO: 'N-6' }, { NO: 'N-7' }], { operation: 'REPLACE' });
  expect(view.getSelectedData()).toEqual([]);
});

it('a first column with a template leaves the boxes alone, and has it in added rows, too', async () => {
  await answerLists({});
  // The cell shows the current value, while its title takes the old data. After an update the two
  // can differ, which the last lines of this test use.
  const first = column('NO', 'string', {
    FLD_COL_TEMPLATE: '<b title="{{tplOldData}}">No. {{tplData}}</b>',
  });
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_COLUMN_LIST: [first] });
  const numbers = ['No. N-1', 'No. N-2', 'No. N-3'];
  await shows(view, ...numbers);
  expect(find(view, 'td input')).toHaveLength(3);
  // The template for rows is held back, so the added rows are not drawn yet when N-5 is removed.
  // After the release only N-4 may appear.
  const { release } = holdTemplate('listRowTemplate.vqtpl');
  // The callback looks for the row of N-4 in the page. The class can be found later only if the
  // row was there when the callback ran.
  const SUCCESS = () => find(view, '[data-unique-rec-key="N-4"]').addClass('new');
  view.getStore()?.addData([{ NO: 'N-4' }, { NO: 'N-5' }], { callbackObject: { SUCCESS } });
  view.getStore()?.removeData([{ NO: 'N-5' }]);
  release();
  await shows(view, ...numbers, 'No. N-4');
  expect(textsOf(view, '.new')).toEqual(['No. N-4']);
  const { records, headerArray, templateClass } = view.renderer;
  const [head] = headerArray as [HeaderEntry];
  // The column's template can be drawn with another value for a given record. It changes the cell
  // of N-2, the second record, and leaves the others alone.
  templateClass.getColTemplate('N-9', head, records[1] as StoreRecord);
  await shows(view, 'No. N-1', 'No. N-9', 'No. N-3', 'No. N-4');
  view.renderer.updateListAppCellValue('NO', 2, 'N-8');
  await shows(view, 'No. N-1', 'No. N-9', 'No. N-8', 'No. N-4');
  // The title still has the old value N-3, while the text shows the new one.
  expect(find(view, '[title="N-3"]').text()).toBe('No. N-8');
});

it('rows are deleted by their keys, and each is told', async () => {
  await answerLists({});
  // The key columns for deletion come from the extra parameters, so the handler has to be there
  // before the list opens.
  VWEH.registerHandler('L1', VWEC.EXTRA_PARAMS_HDLR, () => ({ primaryKey: ['NO'] }));
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const told: unknown[] = [];
  const tell = (name: string) => (given: object) => told.push([name, given]);
  const [SUCCESS, FAILURE, COMPLETE] = ['done', 'failed', 'end'].map(tell);
  // N-2 exists, N-7 does not, and the last entry has no key. That gives one success and two
  // failures in the order given, followed by a single call for the end.
  view.renderer.deleteRowInGrid([{ NO: 'N-2' }, { NO: 'N-7' }, {}], { SUCCESS, FAILURE, COMPLETE });
  expect(shownNumbers(view)).toEqual(['N-1', 'N-3']);
  expect(told.map((one) => (one as unknown[])[0])).toEqual(['done', 'failed', 'failed', 'end']);
  tap(view, allRows);
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-1' }, { NO: 'N-3' }]);
});

it('a list can be exported as a document', async () => {
  await answerLists({});
  const view = openList({});
  await shows(view, 'N-1', 'N-2', 'N-3');
  // A real submit could lead the browser away from the page in which the tests run.
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
  view.exportToCSV();
  await vi.waitFor(() => expect(submit).toHaveBeenCalledOnce());
  // The mock keeps the object on which submit was called, and that is the form to be read.
  const form = submit.mock.contexts[0] as HTMLFormElement;
  expect(Object.fromEntries(new FormData(form))).toMatchObject({
    EXPORT_FORMAT: 'CSV',
    WIDGET_ID: 'L1',
  });
  submit.mockRestore();
});

it('a list that holds all records sorts and pages them itself', async () => {
  await answerLists({});
  const flags = { clientSorting: true, clientPagination: true };
  VWEH.registerHandler('L1', VWEC.EXTRA_PARAMS_HDLR, () => flags);
  hear(VWEC.ROW_CLICK);
  const view = openList({ FLD_RECORDS_PER_PAGE: '2', FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2');
  view.sortColumn('NO', 'DESC');
  // The order runs over all three records before the page is cut: N-3 and N-2. Sorting just the
  // page on show would have given N-2 and N-1.
  await shows(view, 'N-3', 'N-2');
  expect(await requestsSent()).toHaveLength(1);
  expect(find(view, '.flaticon-down-arrow')).toHaveLength(1);
  // No real window is opened. The parameters for printing are read from the global object instead,
  // and they must carry the order that was chosen on the client.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  view.print();
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  open.mockRestore();
  expect(globalThis.QGPM?.params).toMatchObject({ sort: 'NO', dir: 'DESC', start: 0 });
  tap(view, allRows);
  // The list holds more records than this page shows, and a tap on the box for all rows does not
  // select anything at once.
  expect(view.getSelectedData()).toEqual([]);
  // A dialog that is still open is taken away before the list is used further.
  document.querySelector('dialog')?.remove();
  tap(view, '[data-grid-records]:first-child [data-item-id="NO"]');
  const record = expect.objectContaining({ NO: 'N-3' });
  // N-3 is now first on the screen, but its event carries 2, its index among the records as they
  // were loaded.
  await vi.waitFor(() => expect(heard.mock.calls).toEqual([[VWEC.ROW_CLICK, 2, record]]));
  view.refresh();
  // Sorting and paging need no server here, but a refresh still asks it.
  await vi.waitFor(async () => expect(await requestsSent()).toHaveLength(2));
});

it('the arrow keys lead on to the page before and after', async () => {
  systemPreferences.setKeyNavEnabled(true);
  // The preference is global. It is reset even if an expectation fails, so that later tests do not
  // start with arrow keys.
  onTestFinished(() => systemPreferences.setKeyNavEnabled(false));
  await answerLists({});
  const flags = { clientSorting: true, clientPagination: true };
  VWEH.registerHandler('L1', VWEC.EXTRA_PARAMS_HDLR, () => flags);
  const view = openList({ FLD_RECORDS_PER_PAGE: '2', FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  await shows(view, 'N-1', 'N-2');
  (await arrowKeys(view)).focus();
  // The first row is marked at the start. One key leads to N-2, the last row of the page, and the
  // next one goes beyond it to the page with N-3.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  await shows(view, 'N-3');
  // A new page is drawn anew, so the keys work again only after this wait. The focus is not set
  // again on purpose: it has to carry over by itself.
  await arrowKeys(view);
  await userEvent.keyboard('{ArrowUp}');
  await shows(view, 'N-1', 'N-2');
  await arrowKeys(view);
  // Going up from the first row leads to the last row of the page before, not to its first.
  expect(textsOf(view, '.vq-row-active [data-item-id="NO"]')).toEqual(['N-2']);
  // With single selection the selected data is one record, not an array.
  expect(view.getSelectedData()).toMatchObject({ NO: 'N-2' });
  await userEvent.keyboard('{ArrowDown}');
  await shows(view, 'N-3');
});

it('rows from a template find their records in any order', async () => {
  await answerLists({ records: [1, 0].map((SIZE) => ({ NO: `N-${SIZE}`, SIZE })) });
  VWEH.registerHandler('L1', VWEC.EXTRA_PARAMS_HDLR, () => ({ clientSorting: true }));
  hear(VWEC.ROW_CLICK);
  const view = openList({ TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '<p>{{record.2.VALUE}}</p>' });
  const rows = () => textsOf(view, '.ws-list-row');
  await vi.waitFor(() => expect(rows()).toEqual(['1', '0']));
  view.sortColumn('SIZE', 'ASC');
  await vi.waitFor(() => expect(rows()).toEqual(['0', '1']));
  // After sorting, the last row is N-1, which came first from the server. The event carries '0',
  // its index on arrival, and here as a string, since the row comes from a template.
  tap(view, '.ws-list-row:last-child p');
  const record = expect.objectContaining({ NO: 'N-1' });
  await vi.waitFor(() => expect(heard.mock.calls).toEqual([[VWEC.ROW_CLICK, '0', record]]));
});

it('rows whose template comes late do not join those of the next answer', async () => {
  await answerLists({}, { records: [{ NO: 'N-9' }] });
  const row = '<i>{{record.0.VALUE}}</i>';
  const view = openList({ TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: row });
  // The drawing of rows is held, so the three rows of the first answer are still pending when the
  // second answer adds a fourth. Once released together, only N-9 may end up on the page.
  const { drawings, release } = holdTemplate(row);
  await vi.waitFor(() => expect(drawings).toHaveLength(3));
  view.refresh();
  await vi.waitFor(() => expect(drawings).toHaveLength(4));
  release();
  await vi.waitFor(() => expect(textsOf(view, '.ws-list-row')).toEqual(['N-9']));
});

it('two lists show their own order, whichever was drawn last', async () => {
  await answerLists({});
  const [view, other] = [openList(), openList()];
  // The texts are read from visible cells, so the first list has to stand in the document beside
  // the second.
  document.body.append(view.elem);
  for (const list of [view, other]) await shows(list, 'N-1', 'N-2', 'N-3');
  other.sortColumn('NO', 'DESC');
  const orderOf = (list: ListView) => find(list, '.flaticon-down-arrow').length;
  await vi.waitFor(() => expect([orderOf(view), orderOf(other)]).toEqual([0, 1]));
  // The list without an order is drawn after the other one was sorted, and then the other again.
  // If the order were shared, an arrow would appear in the first or vanish from the second.
  view.renderer.renderListApp();
  other.renderer.renderListApp();
  expect([orderOf(view), orderOf(other)]).toEqual([0, 1]);
});

it('cards change like rows, and stay while their list is hidden', async () => {
  // A word of 60 letters has no place to break, so the table gets wider than the screen and the
  // list turns to cards. Other tests use the same number to get cards.
  await answerLists({ records: [{ NO: 'N'.repeat(60), CITY: 'Pune' }] });
  const view = openList();
  const cards = () => find(view, '.vq-list-cards').length;
  await vi.waitFor(() => expect(cards()).toBe(1));
  const match = { columnId: 'CITY', columnValue: 'Pune' };
  view.renderer.updateCellValueByColData('CITY', [match], 'Agra');
  expect(textsOf(view, '.vq-listview-val')[1]).toBe('Agra');
  // A hidden list has no width to measure. The change of the window must not be taken as room for
  // a table.
  view.elem.hidden = true;
  holdTimers();
  // Waiting for the event starts together with the change of size. If it started later, the event
  // could already be over.
  await Promise.all([nextEvent(window, 'resize'), page.viewport(400, 780)]);
  // Runs what the resize may have put off, so that the cards are checked after the list has had
  // its chance to change them.
  await vi.runAllTimersAsync();
  expect(cards()).toBe(1);
  await page.viewport(360, 780);
});

it('a tap beside the words of a card means the nearest value, unless it hits an icon', async () => {
  hear(VWEC.CELL_CLICK);
  await answerLists({ records: [{ NO: 'N'.repeat(60), CITY: 'Pune', SIZE: '7' }] });
  const entry = { menu_id: 'PAY', display_key_nm: 'Pay', context_type: 'ICON' };
  const columns = ['NO', 'CONTEXT', 'CITY', 'SIZE'].map((id) => column(id));
  const view = openList({ FLD_CONTEXT_COLUMN: 'Y', FLD_COLUMN_LIST: columns }, [
    { context_type: 'ICON', child_nodes: [entry] },
  ]);
  await vi.waitFor(() => expect(find(view, '.vq-list-cards')).toHaveLength(1));
  const [card] = find(view, '[data-grid-records]') as unknown as [HTMLElement];
  const { top, right, bottom } = card.getBoundingClientRect();
  const [, city] = find(view, '.vq-listview-val') as unknown as HTMLElement[];
  const cityTop = city?.getBoundingClientRect().top ?? 0;
  // The position counts from the corner of the card. The height is given in window coordinates and
  // converted here, while x must already be relative to the card.
  const tapAt = (x: number, y: number) => userEvent.click(card, { position: { x, y: y - top } });
  // The icon lies within the card, but a tap on it must not count as a tap on the nearest value.
  // Otherwise there would be three calls in the end.
  tap(view, '[data-context-id="PAY"]');
  // This point is at the right edge, on the line of CITY. The next one, at the bottom left corner,
  // is nearest to SIZE, the last line.
  await tapAt(right - card.getBoundingClientRect().left - 2, cityTop + 4);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce());
  await tapAt(2, bottom - 2);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(2));
  expect(heard.mock.calls.map(([, columnId, value]) => [columnId, value])).toEqual([
    ['CITY', 'Pune'],
    ['SIZE', '7'],
  ]);
});

it('a table without room that has loaded out of sight becomes cards when the user sees it', async () => {
  await answerLists({ records: [{ NO: 'N'.repeat(60) }] });
  const view = openList();
  // The list is hidden before its answer comes. The table is drawn, but nothing can be measured,
  // so the choice of cards has to wait.
  view.elem.hidden = true;
  await vi.waitFor(() => expect(find(view, cell('NO', 0))).toHaveLength(1));
  expect(find(view, '.vq-list-cards')).toHaveLength(0);
  // The list may have been refreshed any number of times meanwhile.
  for (let times = 0; times < 3; times++) view.renderer.renderListApp();
  const drawn = vi.spyOn(view.renderer, 'drawAgain');
  view.elem.hidden = false;
  await vi.waitFor(() => expect(find(view, '.vq-list-cards')).toHaveLength(1));
  // The list was drawn several times while hidden, but becoming visible may lead to one new
  // drawing, not one for each of the earlier ones.
  expect(drawn).toHaveBeenCalledExactlyOnceWith(true);
});

it('a table without room stays on show where the cards cannot be had', async () => {
  const [name = ''] = Object.keys(templates).filter((one) => one.endsWith('listViewMobile'));
  const cards = templates[name] as Template;
  // The template for cards is taken out of the shared table under its full name, and put back at
  // the end for the tests that need cards.
  delete templates[name];
  onTestFinished(() => void Object.assign(templates, { [name]: cards }));
  const number = 'N'.repeat(60);
  await answerLists({ records: [{ NO: number }] });
  hear(VWEC.AFTER_TEMPLATE_LOAD);
  const view = openList();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce());
  // The check also counts an element with hidden visibility as not shown, so it would notice a
  // table that keeps its place but cannot be seen.
  expect(find(view, cell('NO', 0))[0]?.checkVisibility({ visibilityProperty: true })).toBe(true);
});

it('the user chooses the columns, but one stays', async () => {
  await answerLists({});
  const view = openList({ FLD_COLUMN_LIST: [column('NO'), column('CITY')] });
  await shows(view, 'N-1', 'N-2', 'N-3');
  tap(view, '[data-icn-action="show-hide-columns"]');
  tap(view, '[data-colid="NO"] [data-item-id="showHideCol"]');
  expect(shownNumbers(view)).toEqual([]);
  expect(view.renderer.headerArrayContent.map(({ _hidden }) => _hidden)).toEqual(['Y', 'N']);
  // CITY is the last column on show, so the tap must not hide it.
  tap(view, '[data-colid="CITY"] [data-item-id="showHideCol"]');
  view.getStore()?.addData([{ NO: 'N-4', CITY: 'Goa' }]);
  // The row added meanwhile follows the choice, too: its NO cell is not visible. When the column
  // comes back, that cell has to be there with N-4.
  expect(textsOf(view, 'td:visible')).toEqual(['Pune', 'Agra', 'Pune', 'Goa']);
  document.querySelector('dialog')?.remove();
  tap(view, '[data-colid="NO"] [data-item-id="showHideCol"]');
  expect(shownNumbers(view)).toEqual(['N-1', 'N-2', 'N-3', 'N-4']);
});

it('a mandatory column stays, in a table and in cards', async () => {
  const columns = [column('NO', 'string', { FLD_MANDATORY_IND: 'Y' }), column('CITY')];
  await answerLists({}, { records: [{ NO: 'N'.repeat(60), CITY: 'Pune' }] });
  const view = openList({ FLD_COLUMN_LIST: columns });
  await shows(view, 'N-1', 'N-2', 'N-3');
  tap(view, '[data-icn-action="show-hide-columns"]');
  tap(view, '[data-colid="NO"] [data-item-id="showHideCol"]');
  expect(shownNumbers(view)).toEqual(['N-1', 'N-2', 'N-3']);
  expect(textsOf(view, '[aria-disabled="true"]')).toEqual(['LBL_NO']);
  view.refresh();
  await vi.waitFor(() => expect(find(view, '.vq-list-cards')).toHaveLength(1));
  // Both lines are asked to go, NO first. It stays because its column is mandatory, and so CITY
  // can go, as one line is left.
  for (const columnId of ['NO', 'CITY']) view.renderer.showInCards({ columnId }, false);
  expect(textsOf(view, '.vq-listview-key:visible')).toEqual(['LBL_NO']);
});

it.each(['CLASSIC_GRID', 'GROUP'] as const)(
  '%s: business code chooses the lines of cards, but one stays',
  async (FLD_VIEW_TYPE) => {
    const cards = (CITY: string) => [{ NO: 'N'.repeat(60), CITY, SIZE: '7', DAY: '1' }];
    await answerLists({ records: cards('Pune') }, { records: cards('Agra') });
    const view = openList({
      FLD_VIEW_TYPE,
      FLD_GROUPING_COLUMNS: ['DAY'],
      FLD_INIT_GROUP_STAGE: 'EA',
      FLD_COLUMN_LIST: [column('NO'), column('CITY'), column('SIZE', 'int')],
    });
    const lines = () => textsOf(view, '.vq-listview-val:visible');
    await vi.waitFor(() => expect(lines()).toHaveLength(3));
    // None of the columns is mandatory, so the order decides: NO and SIZE go, and CITY stays as
    // the last line left.
    for (const columnId of ['NO', 'SIZE', 'CITY']) view.renderer.showInCards({ columnId }, false);
    expect(lines()).toEqual(['Pune']);
    view.refresh();
    // The choice belongs to the list, not to the cards on show, so it also holds for the card of
    // the next answer.
    await vi.waitFor(() => expect(lines()).toEqual(['Agra']));
    // A line can be named by its column's index, too: 2 is SIZE, the third column.
    view.renderer.showInCards({ index: 2 }, true);
    expect(lines()).toEqual(['Agra', '7']);
  },
);

it('a script sorts the list and arranges its columns, and has a say when the user does', async () => {
  const { listRenderer: Renderer } = vq.lib;
  const Own = Class(Renderer, {
    columnSorting(event: object, element: HTMLElement, isEntry: boolean) {
      // Returning without a call to the parent's method suppresses the sorting. For other columns
      // the usual sorting runs through the parent, with the same renderer as its scope.
      if (element.closest('[data-column-linked="CITY"]')) return;
      Own.$superp.columnSorting.call(this, event, element, isEntry);
    },
  });
  // The class has to be replaced before the list is opened, because the view takes its renderer
  // from here.
  replace(vq.lib, 'listRenderer', Own as typeof Renderer);
  await answerLists({});
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  const { renderer } = view;
  // The order is put into the parameters by hand, and takes effect with the request that is
  // prepared from them.
  renderer.updateAddParams('colID', 'SIZE');
  renderer.updateAddParams('sortDir', 'DESC');
  view.doAjax(renderer.prepareParams());
  await vi.waitFor(() => expect(view.isLoading).toBe(false));
  for (const id of ['CITY', 'NO']) {
    tap(view, `[data-column-linked="${id}"] [data-action="column-sorter"]`);
  }
  await vi.waitFor(() => expect(view.isLoading).toBe(false));
  // Three requests: the first load without an order, the one from the script, and the tap on NO.
  // The tap on CITY was stopped by the subclass and has sent nothing.
  expect((await requestsSent()).map(({ sort, dir }) => [sort, dir])).toEqual([
    ['ALL', ''],
    ['SIZE', 'DESC'],
    ['NO', 'ASC'],
  ]);

  const cities = () => find(view, '[data-column-linked="CITY"]:visible');
  const entry = find(view, '[data-colid="CITY"] [data-item-id="showHideCol"]');
  renderer.updateShowHideColumns('CITY', 1, entry);
  expect(cities()).toHaveLength(0);
  // Setting up the heads anew drops the choice made by the script, and the column is back after
  // the next drawing.
  renderer.initColHeaders();
  view.refresh();
  await vi.waitFor(() => expect(cities()).toHaveLength(1));
});

it('the values follow the head of a dragged column, also in rows that are added later', async () => {
  await answerLists({ records: parcels.slice(0, 1) });
  const movable = ['NO', 'CITY', 'SIZE'].map((id) =>
    column(id, 'string', { FLD_POSITION_FIXED: 'N' }),
  );
  const view = openList({ FLD_COLUMN_LIST: movable });
  await shows(view, 'N-1');
  const [first, , last] = find(view, 'th').toArray() as [HTMLElement, HTMLElement, HTMLElement];
  const head = first.closest('[data-item-id="gridColumnHeader"]') as HTMLElement;
  // The library for dragging is loaded after the list.
  const { default: Sortable } = await import('sortablejs/modular/sortable.core.esm.js');
  // Dragging works once the library is bound to the row of heads, which happens some time after
  // the list is drawn.
  await expect.poll(() => Sortable.get(head)).toBeDefined();
  await dragItem(first, last);
  // The head of NO was dragged to the end. The cells have to move with it, or values would stand
  // below the wrong names.
  expect(textsOf(view, 'td')).toEqual(['Pune', '10', 'N-1']);
  view.getStore()?.addData([{ NO: 'N-4', CITY: 'Goa', SIZE: '7' }]);
  expect(textsOf(view, 'tr:last-child td')).toEqual(['Goa', '7', 'N-4']);
  // The new order must also be in the state of the list, from which it can be taken up again.
  expect(view.getListState().headerArrayContent?.map(({ _id }) => _id)).toEqual([
    'CITY',
    'SIZE',
    'NO',
  ]);
});

it('a row offers what the condition of its view allows', async () => {
  hear(VWEC.CONTEXT_CLICK);
  await answerLists({});
  const entries = ['SEND', 'DROP'].map((id) => ({ menu_id: id, display_key_nm: id }));
  const view = openList({ FLD_CONTEXT_ACTION_IND: 'Y' }, [{ child_nodes: entries }]);
  await shows(view, 'N-1', 'N-2', 'N-3');
  // The condition is registered for the view and judges one record at a time. N-2 is in Agra, so
  // its menu offers DROP and leaves out SEND.
  VMHR.registerCondition('V1', ({ data }) => [data.CITY === 'Agra' ? 'DROP' : 'SEND']);
  // Conditions are kept per view and are not cleared before each test, so this one is taken back
  // here.
  onTestFinished(() => VMHR.registerCondition('V1', null));
  const drop = vi.fn();
  VMHR.registerHandler('DROP', drop);
  const press = new MouseEvent('contextmenu', { bubbles: true, cancelable: true });
  const open = () => find(view, cell('SIZE', 1))[0]?.dispatchEvent(press);
  open();
  // A scroll closes the menu, which would otherwise stand beside another row. It can then be
  // opened again with the same event.
  document.dispatchEvent(new Event('scroll'));
  expect($('#context_menu_container:visible')).toHaveLength(0);
  open();
  const shown = $('#context_menu_container [data-context-id]');
  expect(shown.toArray().map(({ textContent }) => textContent)).toEqual(['DROP']);
  shown[0]?.click();
  expect(drop.mock.calls[0]?.[0].record).toMatchObject({ data: { NO: 'N-2' }, widObj: view });
  expect(heard.mock.calls[0]?.slice(1, 3)).toEqual(['SIZE', '2']);
  // The renderer remembers the record, column and value on which the menu was opened, for code
  // that asks it later.
  expect(view.renderer).toMatchObject({ rowData: { NO: 'N-2' }, colId: 'SIZE', colValue: '2' });
});

it('the menu of a record opens on the page, and not in a text that has its id', async () => {
  await answerLists({});
  const entries = [{ menu_id: 'PAY', display_key_nm: 'PAY' }];
  const view = openList({ FLD_CONTEXT_ACTION_IND: 'Y' }, [{ child_nodes: entries }]);
  await shows(view, 'N-1', 'N-2', 'N-3');
  const [text] = $('<p contenteditable="true"><i id="context_menu_container"></i></p>');
  // The text stands first in the document, so a search by id alone would find it before the real
  // menu and put the entries into it.
  document.body.prepend(text as HTMLElement);
  const press = new MouseEvent('contextmenu', { bubbles: true, cancelable: true });
  find(view, cell('SIZE', 1))[0]?.dispatchEvent(press);
  expect($('[data-context-id="PAY"]:visible')).toHaveLength(1);
  expect(text?.textContent).toBe('');

  // When the list loads again, another record may stand beside the menu.
  view.refresh();
  await vi.waitFor(() => expect($('[data-context-id="PAY"]:visible')).toHaveLength(0));
});

it.each([
  ['an icon of a row', 'ICON'],
  ['an entry of a menu that stays', 'APP'],
])('a double tap on %s does its action once', async (_, context_type) => {
  await answerLists({ records: [{ NO: 'N-1' }] });
  // The entries of the second case go to a widget named TOOLS, which the markup below provides.
  // Icons stand in the row itself.
  vi.spyOn(workspaceMetadata, 'getContextApp').mockReturnValue('TOOLS');
  onTestFinished(() => void vi.restoreAllMocks());
  const entry = { menu_id: 'PAY', display_key_nm: 'Pay', context_type: 'ICON' };
  const flags = { FLD_CONTEXT_ACTION_IND: 'Y', FLD_CONTEXT_COLUMN: 'Y' } as const;
  const view = openList({ ...flags, FLD_COLUMN_LIST: [column('NO'), column('CONTEXT')] }, [
    { context_type, child_nodes: [entry] },
  ]);
  await shows(view, 'N-1');
  $(document.body).append(
    '<p data-widgetid="TOOLS"><b data-item-id="portlet-main-content"></b></p>',
  );
  // The entries of the menu that stays belong to a record, so a row has to be tapped before they
  // appear.
  if (context_type === 'APP') tap(view, cell('NO', 0));
  const pay = vi.fn();
  VMHR.registerHandler('PAY', pay);
  // A real double click gives two clicks on the same element. The action must run for one of them.
  await page.getByText('Pay').dblClick();
  expect(pay).toHaveBeenCalledOnce();
});

it('the arrow keys move through the rows where the system wants it', async () => {
  systemPreferences.setKeyNavEnabled(true);
  hear(VWEC.ROW_CLICK, VWEC.ROW_KEY_UP);
  await answerLists({});
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_SINGLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  expect(find(view, allRows)).toHaveLength(0);
  // The preference changes after the list has been drawn with arrow keys, and this list still has
  // them below.
  systemPreferences.setKeyNavEnabled('false');
  (await arrowKeys(view)).focus();
  await userEvent.keyboard('{ArrowDown}');
  const [one, other] = ['N-1', 'N-2'].map((NO) => expect.objectContaining({ NO }));
  // The first row becomes active by itself and is told as a click on index 0, although nobody has
  // tapped it. The arrow key then reports N-2 with an event of its own.
  expect(heard.mock.calls).toEqual([
    [VWEC.ROW_CLICK, 0, one],
    [VWEC.ROW_KEY_UP, { rowData: other }],
  ]);
  expect(view.getSelectedData()).toEqual(other);
  const ticked = find(view, 'tbody tr').has('input:checked');
  expect(ticked.toArray().map(({ dataset }) => dataset.gridRowindex)).toEqual(['1']);
});

it('the arrow keys leave the marks of selected rows, and go on from the row that they have reached', async () => {
  systemPreferences.setKeyNavEnabled(true);
  onTestFinished(() => systemPreferences.setKeyNavEnabled(false));
  await answerLists({});
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const marked = () => textsOf(view, '.vq-row-active [data-item-id="NO"]');
  (await arrowKeys(view)).focus();
  // The spaces in the text are key presses. N-1 and N-2 are selected, and N-3 is marked just
  // because the keys have reached it.
  await userEvent.keyboard(' {ArrowDown} {ArrowDown}');
  expect(marked()).toEqual(['N-1', 'N-2', 'N-3']);
  // Leaving N-3 clears its mark, as it was not selected. The space deselects N-2, whose mark goes
  // with the next step, and N-1 keeps its own.
  await userEvent.keyboard('{ArrowUp} {ArrowUp}');
  expect(marked()).toEqual(['N-1']);
  expect(view.getSelectedData()).toMatchObject([{ NO: 'N-1' }]);
});

it('the space key ticks the box for all rows once the rows of all pages are selected', async () => {
  systemPreferences.setKeyNavEnabled(true);
  onTestFinished(() => systemPreferences.setKeyNavEnabled(false));
  // The first answer reports 4 records but shows 3, so selecting the whole page is not selecting
  // all. The second answer has no more than the page.
  await answerLists({ total: 4 }, {});
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_RECORDS_PER_PAGE: '3' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const pressAll = async () => {
    (await arrowKeys(view)).focus();
    // Space, down, space, down, space: this goes through three rows and selects each.
    await userEvent.keyboard(' {ArrowDown} {ArrowDown} ');
    return find(view, allRows).prop('checked');
  };
  expect(await pressAll()).toBe(false);
  view.refresh();
  await vi.waitFor(() => expect(view.renderer.recordsCount).toBe(3));
  expect(await pressAll()).toBe(true);
});

it("a lookup's handler runs with the renderer as its scope", async () => {
  await answerLists({});
  // An arrow function would have no scope of its own, so this is a plain function. The mock then
  // shows that it was called once, on the renderer.
  const asked = vi.fn(function (this: unknown) {
    return {};
  });
  VWEH.registerHandler('L1', 'LookupParamHandler', asked);
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  expect(asked.mock.contexts).toEqual([view.renderer]);
});

it('no card is active by itself below the tags of the filters', async () => {
  systemPreferences.setKeyNavEnabled(true);
  onTestFinished(() => systemPreferences.setKeyNavEnabled(false));
  hear(VWEC.ROW_CLICK);
  await answerLists({ records: [{ NO: 'N'.repeat(60), CITY: 'Pune' }] });
  const view = openList();
  // Without filters the single card becomes active by itself, which is heard as one row click. The
  // count must still be one after the list is drawn with a filter.
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce());
  view.renderer.model.filters.doParams({
    _FIELD: 'CITY',
    _CONSTRAINT: 'contains',
    _VALUE_TXT: 'Pu',
  });
  view.refresh();
  await vi.waitFor(() => expect(find(view, '.vq-list-cards .vq-badge')).toHaveLength(1));
  expect(heard).toHaveBeenCalledOnce();
});

it('groups hold groups, and one grouping column stays', async () => {
  await answerLists({});
  const view = openList({ FLD_VIEW_TYPE: 'GROUP', FLD_GROUPING_COLUMNS: ['CITY', 'SIZE'] });
  const titles = () => textsOf(view, '.group-title:visible');
  await vi.waitFor(() => expect(titles()).toEqual(['Pune', 'Agra']));
  // A double click opens the group once. If both clicks counted, the second would close it again.
  await page.getByRole('button', { name: 'Pune' }).dblClick();
  expect(titles()).toEqual(['Pune', '10', 'Agra']);
  tap(view, '[data-group="subgroup"] a');
  expect(shownNumbers(view)).toEqual(['N-1', 'N-3']);
  await answerLists({ records: [{ NO: 'N-0', CITY: 'Goa' }, ...parcels] });
  view.refresh();
  // The new group stands first, yet Pune and its subgroup stay open and Goa is closed. What is
  // open is remembered by the group, not by its place.
  await vi.waitFor(() => expect(titles()).toEqual(['Goa', 'Pune', '10', 'Agra']));
  expect(shownNumbers(view)).toEqual(['N-1', 'N-3']);
  await answerLists({});
  view.refresh();
  await vi.waitFor(() => expect(titles()).toEqual(['Pune', '10', 'Agra']));
  tap(view, '[data-group="parent"] a');
  // Closing a group also hides the open subgroup inside it.
  expect(titles()).toEqual(['Pune', 'Agra']);
  expect(shownNumbers(view)).toEqual([]);

  tap(view, '[data-group-id="CITY"]');
  // CITY is taken out of the grouping, so SIZE becomes the outer level. Its titles come as 2
  // before 10, which is neither the order of the text nor that of the records.
  expect(titles()).toEqual(['2', '10']);
  tap(view, '[data-group-id="SIZE"]');
  // SIZE is the last grouping column, so the tap changes nothing. CITY has meanwhile returned as
  // an ordinary column.
  expect(titles()).toEqual(['2', '10']);
  expect(textsOf(view, 'th')).toEqual(['LBL_NO', 'LBL_CITY']);
});

it('the titles of groups are plain text, unless business code has written markup there', async () => {
  const records = [
    { NO: 'N-1', CITY: 'Bolts <M8> &amp; <b>Co</b>', SIZE: '<i>7</i>' },
    { NO: 'N-2', CITY: 'Pune', SIZE: '8' },
  ];
  await answerLists({ records });
  VWEH.registerHandler('L1', VWEC.BEFORE_TEMPLATE_LOAD, ({ ALL_RECORDS }: ListValue) => {
    const [, record] = ALL_RECORDS || [];
    // The handler changes the second record before the list is drawn and leaves the first as the
    // server sent it, so both kinds of values can be compared in one list.
    if (record) Object.assign(record, { CITY: '<b onclick="alert()">Pune</b>', SIZE: '<u>8</u>' });
  });
  const view = openList({ FLD_VIEW_TYPE: 'GROUP', FLD_GROUPING_COLUMNS: ['CITY', 'SIZE'] });
  const titles = ['Bolts <M8> & <b>Co</b>', '<i>7</i>', 'Pune', '8'];
  await vi.waitFor(() => expect(textsOf(view, '.group-title')).toEqual(titles));
  const marked = find(view, '.group-title :is(b, i, u)').get();
  // The tags written by the handler become elements, without the onclick attribute. The tags of
  // the first record are not among them, as they are shown as text.
  expect(marked.map(({ outerHTML }) => outerHTML)).toEqual(['<b>Pune</b>', '<u>8</u>']);
});

it('groups have no pages, so a list asks once more for all its records, and keeps closed what the user has closed', async () => {
  const all = [...parcels, { NO: 'N-4', CITY: 'Goa' }];
  await answerLists({ total: 5 }, { records: all, total: 5 });
  const view = openList({
    FLD_VIEW_TYPE: 'GROUP',
    FLD_GROUPING_COLUMNS: ['CITY'],
    FLD_INIT_GROUP_STAGE: 'EA',
    FLD_RECORDS_PER_PAGE: '3',
  });
  await shows(view, 'N-1', 'N-3', 'N-2', 'N-4');
  const sent = await requestsSent();
  // The total of 5 is more than the 3 records asked for, so the second request starts at 0 again
  // with a limit of 5.
  expect(sent.map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '3'],
    ['0', '5'],
  ]);

  tap(view, '[data-group="parent"] a');
  await answerLists({ records: [...all, { NO: 'N-5', CITY: 'Goa' }] });
  view.refresh();
  // Pune, the first group, was closed by the user, so N-1 and N-3 stay out of sight, although
  // groups start open here. Goa shows its new record.
  await shows(view, 'N-2', 'N-4', 'N-5');
});

it('a grouped list that names no column shows a plain table', async () => {
  await answerLists({});
  await shows(openList({ FLD_VIEW_TYPE: 'GROUP' }), 'N-1', 'N-2', 'N-3');
});

it('cards in groups show every column that is not hidden, and have no boxes', async () => {
  const CITY = 'Pune &lt;east&gt;';
  await answerLists({ records: [{ CITY, NO: 'N'.repeat(60), SIZE: '7', CODE: 'X' }] });
  const view = openList({
    FLD_VIEW_TYPE: 'GROUP',
    FLD_GROUPING_COLUMNS: ['CITY'],
    FLD_INIT_GROUP_STAGE: 'EA',
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_COLUMN_LIST: [
      column('CITY'),
      column('NO'),
      column('SIZE', 'int', { FLD_PRIORITY: '3' }),
      column('CODE', 'string', { FLD_VISIBLE_IND: 'N' }),
    ],
  });
  await vi.waitFor(() =>
    expect(textsOf(view, '.vq-listview-key:visible')).toEqual(['LBL_NO', 'LBL_SIZE']),
  );
  expect(textsOf(view, '.group-title')).toEqual(['Pune <east>']);
  expect(find(view, 'tbody .vq-rowselection, .vq-listview-key[data-item-data]')).toHaveLength(0);
  // The cards have no boxes of their own, but the box for all rows still selects their records and
  // lets them go again.
  tap(view, allRows);
  expect(view.getSelectedData()).toHaveLength(1);
  tap(view, allRows);
  expect(view.getSelectedData()).toEqual([]);
});

it('cards have no pager while there are no records', async () => {
  VRB.appendBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'No parcels' });
  // The second answer claims 9 records but brings none. The pager must go by the records that are
  // there, not by the total.
  await answerLists({ records: [{ NO: 'N'.repeat(60) }], total: 9 }, { records: [], total: 9 });
  const view = openList({ FLD_RECORDS_PER_PAGE: '1' });
  await vi.waitFor(() => expect(find(view, '.vq-list-cards .vq-pagination')).toHaveLength(1));
  view.refresh();
  await vi.waitFor(() => expect(find(view, '.vq-list-cards .no-data')).toHaveLength(1));
  expect(find(view, '.vq-pagination')).toHaveLength(0);
});

it.each(['ltr', 'rtl'])('%s: head and first column stay while the table scrolls', async (dir) => {
  const CITY = 'some words '.repeat(9);
  await answerLists({ records: Array.from({ length: 20 }, (_, NO) => ({ NO, CITY })) });
  replace(document.documentElement, 'dir', dir);
  const view = openList({ FLD_COLUMN_LIST: [column('NO'), column('CITY')] });
  await vi.waitFor(() => expect(shownNumbers(view)).toHaveLength(20));
  const { elem } = view;
  // The settings for the fixed head and column are read from the element when the list is drawn,
  // so they need the refresh below.
  Object.assign(elem.dataset, {
    widgetid: 'L1',
    fixedHeader: 'y',
    position: 'left',
    noofColumn: 1,
  });
  elem.style.cssText = 'height: 300px; width: 340px';
  view.refresh();
  // 20 rows and the head give 21 cells in the fixed column.
  await vi.waitFor(() => expect(find(view, '.vq-fixed-column')).toHaveLength(21));
  const [wrapper] = find(view, '.vq-fixed-head');
  const [head] = find(view, 'th');
  const place = head?.getBoundingClientRect();
  // From right to left, the horizontal position starts at 0 and goes down to negative values,
  // hence the sign here and the absolute value below.
  wrapper?.scrollTo(dir === 'rtl' ? -200 : 200, 200);
  expect([Math.abs(wrapper?.scrollLeft ?? 0), wrapper?.scrollTop]).toEqual([200, 200]);
  // The first cell of the head belongs to both the fixed head and the fixed column, so it must
  // stay in place in both directions.
  expect(head?.getBoundingClientRect()).toEqual(place);
});

it('a sheet shows the names and values of all fields', async () => {
  const records = [
    { PARTICULARS: 'SIZE', VALUE: '1000' },
    { PARTICULARS: 'NO', VALUE: '<i> Dusk &amp; dawn' },
  ];
  // The first answer has one field of two, so the sheet needs a second request to show them all,
  // in spite of one record per page.
  await answerLists({ records: records.slice(0, 1), total: 2 }, { records });
  const view = openList({
    FLD_VIEW_TYPE: 'PROPERTY',
    FLD_RECORDS_PER_PAGE: '1',
    FLD_COLUMN_LIST: [column('NO'), column('SIZE', 'float')],
  });
  await vi.waitFor(() =>
    expect(textsOf(view, 'tbody td')).toEqual(['SIZE', '1,000.00', 'NO', '<i> Dusk & dawn']),
  );
});

it('what is left of a list hears nothing', async () => {
  await answerLists({});
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  const { elem } = view;
  view.destroy();
  expect(elem.childElementCount).toBe(0);
  // The emptied element gets a link like that of a column head. If the view still listened on the
  // element, the click would sort the list and send a second request.
  elem.innerHTML = '<a data-action="column-sorter" href="#x">';
  elem.querySelector('a')?.click();
  expect(await requestsSent()).toHaveLength(1);
});
