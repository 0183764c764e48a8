/*
 * Runs the paging list in a real browser against prepared answers. A test queues its answers
 * first, because opening the list already starts a load, then acts on the list and compares the
 * screen, the selection or the requests sent. Answers are used in the order of the requests, and
 * the last one also serves whatever is asked after it. Handlers are registered for the widget
 * 'L1', the id that openList gives its lists.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { Class } from '#core/classes/class';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { ListValue } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import type { ServerGroup } from '#kit/lists/serverGroups';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { untilRequested, watchRequests } from '#test/waiting';
import { holdTemplate, requestsSent } from '../../views/viewFixture';
import { ModalWindow } from '../../windows/modalWindow';
import { setColumnShown } from '../../wrapper/columns';
import { answerLists, column } from '../classic/listFixture';
import { openList, parcels } from './pagingFixture';
import type { PagingGridView } from './pagingGridView';

const find = ({ elem }: PagingGridView, selector: string) => $(elem).find<HTMLElement>(selector);
/**
 * If nothing matches, this does nothing, and the test fails only at its next expectation.
 */
const tap = (view: PagingGridView, selector: string) => find(view, selector)[0]?.click();
/**
 * Counts visible cells only, so records in a closed group are left out although their rows are
 * still in the document.
 */
const shownNumbers = (view: PagingGridView) =>
  find(view, '[data-item-id="NO"]:visible')
    .toArray()
    .map(({ textContent }) => textContent);
/** The code for the arrow keys comes only when they are on. It marks a row, and lets the body have the focus. */
const arrowKeys = (view: PagingGridView) =>
  vi.waitFor(() => find(view, 'tbody:has([aria-current])')[0] ?? expect.fail('No arrow keys'));
/**
 * Compares the whole list in order, so a surplus, missing or misplaced row keeps it waiting until
 * it fails.
 */
const shows = (view: PagingGridView, ...numbers: string[]) =>
  vi.waitFor(() => expect(shownNumbers(view)).toEqual(numbers));

/** The list checks its width in the frame after a resize observer has reported it. */
const untilMeasured = (element: Element) =>
  new Promise((resolve) => {
    // An observer reports an element with a size once after observe, even if the size does not
    // change, so the promise resolves in either case. It disconnects at once, as one report is
    // enough.
    new ResizeObserver((_, observer) => {
      observer.disconnect();
      requestAnimationFrame(resolve);
    }).observe(element);
  });

const more = '[data-item-id="load_more"] > *';
const box = (rowIndex: number) => `[data-rowindex="${rowIndex}"] [data-item-id="vq_rowSelector"]`;
/**
 * Works only while the selection is an array, as it is with check boxes and with cells.
 */
const selectedNumbers = ({ listData }: PagingGridView) =>
  (listData.selectedData as { NO: string }[]).map(({ NO }) => NO);

it('keeps the selection while it grows, and starts anew with another order', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 5 },
    { records: parcels(3, 4), total: 5 },
    { records: parcels(5, 4), total: 5 },
  );
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2');
  tap(view, box(1));
  tap(view, more);
  await shows(view, 'N-1', 'N-2', 'N-3', 'N-4');
  // Row indexes run on across the pages of a growing list, so index 2 is N-3, the first row of the
  // second page.
  tap(view, box(2));
  expect(selectedNumbers(view)).toEqual(['N-2', 'N-3']);
  expect(view.selectedCount).toBe(2);
  tap(view, '[data-action="column-sorter"][data-column-linked="NO"]');
  await shows(view, 'N-5', 'N-4');
  expect(selectedNumbers(view)).toEqual([]);
  // The order starts the list anew: the request asks for the first two records, not for the four
  // that were on the screen.
  expect((await requestsSent()).at(-1)).toMatchObject({
    sort: 'NO',
    dir: 'ASC',
    start: '0',
    limit: '2',
    currentPage: '1',
  });
});

it('neither repeats nor leaves out a record when others have changed the list', async () => {
  // The totals tell the story. A record added at the front moves N-4 into the second page, where
  // it comes again, and the total rises from 6 to 7. Then it falls to 5, and the third page starts
  // at N-7, so N-6 would be skipped.
  await answerLists(
    { records: parcels(3, 4), total: 6 },
    { records: parcels(4, 5), total: 7 },
    { records: parcels(7, 8), total: 5 },
    { records: parcels(5, 6, 7, 8), total: 5 },
  );
  const view = openList();
  await shows(view, 'N-3', 'N-4');
  tap(view, more);
  await shows(view, 'N-3', 'N-4', 'N-5');
  tap(view, more);
  await shows(view, 'N-3', 'N-4', 'N-5', 'N-6', 'N-7', 'N-8');
  // The last request is the list's own. It goes back to position 2 and asks for four records,
  // which covers the second and third page together. Of N-5 to N-8 the list already has N-5, so
  // three rows are added.
  expect((await requestsSent()).map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '2'],
    ['2', '2'],
    ['4', '2'],
    ['2', '4'],
  ]);
});

it('returns to the first page if the next one has gone meanwhile', async () => {
  const [first, shorter] = [parcels(1, 2), parcels(1)];
  // One tap leads to two requests here: the second page comes back empty, and the list then asks
  // for the first page by itself.
  await answerLists(
    { records: first, total: 3 },
    { records: [], total: 1 },
    { records: shorter, total: 1 },
  );
  const view = openList({ FLD_VIEW_TYPE: 'LIST' });
  await shows(view, 'N-1', 'N-2');
  tap(view, '[data-item-id="load_next"]');
  await shows(view, 'N-1');
  expect(view.getCurrentPage()).toBe(1);
});

it('a new order stays if the page on the screen has gone meanwhile', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 3 },
    { records: parcels(3), total: 3 },
    { records: [], total: 2 },
    { records: parcels(2, 1), total: 2 },
  );
  const view = openList({ FLD_VIEW_TYPE: 'LIST' });
  await shows(view, 'N-1', 'N-2');
  tap(view, '[data-item-id="load_next"]');
  await shows(view, 'N-3');
  // A view of the type LIST keeps its page when the order changes, so this asks for the second
  // page first. That one is empty by now, and the list falls back to the first page without losing
  // the new order.
  tap(view, '[data-action="column-sorter"][data-column-linked="NO"]');
  await shows(view, 'N-2', 'N-1');
  expect((await requestsSent()).at(-1)).toMatchObject({ sort: 'NO', start: '0' });
});

it('the space key selects the active row and lets it go, and so does a tap', async () => {
  // Has to be on before the list opens, as the code for the arrow keys is loaded only then.
  systemPreferences.setKeyNavEnabled(true);
  onTestFinished(() => systemPreferences.setKeyNavEnabled(false));
  await answerLists({ records: parcels(1, 2, 3) });
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2', 'N-3');
  const isComplete = () => find(view, '[data-vq-input="rowselection-col"] input').prop('checked');
  (await arrowKeys(view)).focus();
  // Each blank in the text is a press of the space key. The keys select the first row, move down
  // and select the second, then do the same for the third.
  await userEvent.keyboard(' {ArrowDown} {ArrowDown} ');
  expect(selectedNumbers(view)).toEqual(['N-1', 'N-2', 'N-3']);
  expect(isComplete()).toBe(true);
  // Starts on the third row, where the last keys ended: it is let go, then the second one after a
  // step up, which leaves N-1.
  await userEvent.keyboard(' {ArrowUp} ');
  expect(selectedNumbers(view)).toEqual(['N-1']);
  expect(isComplete()).toBe(false);
  // The boxes work on the same selection as the keys: the first tap lets N-1 go, the second
  // selects N-2.
  tap(view, box(0));
  tap(view, box(1));
  expect(selectedNumbers(view)).toEqual(['N-2']);
});

it('each column turns its own order, and a single page stays', async () => {
  await answerLists({ records: parcels(1, 2), total: 5 });
  const orderColumn = column('NO', 'string', { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' });
  const view = openList({ FLD_VIEW_TYPE: 'LIST', FLD_COLUMN_LIST: [orderColumn, column('CITY')] });
  await shows(view, 'N-1', 'N-2');
  tap(view, '[data-item-id="load_next"]');
  await vi.waitFor(() => expect(view.params.actionParams.currentPage).toBe(2));
  // The list is already sorted by NO upwards, so the first tap on NO turns it to DESC. CITY has no
  // order yet and begins with ASC, and its second tap turns it. The start stays at 2 throughout,
  // because the second page is kept.
  for (const id of ['NO', 'CITY', 'CITY']) {
    tap(view, `[data-action="column-sorter"][data-column-linked="${id}"]`);
    await vi.waitFor(() => expect(view.model.isRunning).toBe(false));
  }
  expect((await requestsSent()).map(({ sort, dir, start }) => [sort, dir, start])).toEqual([
    ['NO', 'ASC', '0'],
    ['NO', 'ASC', '2'],
    ['NO', 'DESC', '2'],
    ['CITY', 'ASC', '2'],
    ['CITY', 'DESC', '2'],
  ]);
  // Only the column sorted last shows the arrow; the one of NO must be gone although its last
  // order was DESC as well.
  const sorted = find(view, '.flaticon-down-arrow');
  expect(sorted.toArray().map(({ dataset }) => dataset.columnLinked)).toEqual(['CITY']);
});

it.each<[string, (view: PagingGridView) => void, object]>([
  ['an order', (view) => view.sortColumn('NO', 'DESC'), { sort: 'NO', dir: 'DESC' }],
  ['fields', (view) => view.refresh({ CITY: 'Agra' }), { CITY: 'Agra' }],
])('%s that business code asks for at once come with the first load', async (_, ask, fields) => {
  await answerLists({ records: parcels(2, 1) });
  const view = openList();
  // Runs in the same turn as openList, before the first request has gone out. The order or the
  // fields and the further refresh therefore join that request, and the exact comparison below
  // allows no second one.
  ask(view);
  view.refresh();
  await shows(view, 'N-2', 'N-1');
  expect(await requestsSent()).toEqual([expect.objectContaining(fields)]);
});

it('only the newest load counts', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 5 },
    { records: parcels(3, 4), total: 5, held: true },
    { records: parcels(9), total: 1 },
  );
  const requests = watchRequests();
  const view = openList();
  await shows(view, 'N-1', 'N-2');
  tap(view, more);
  // The first tap has set the model running, so bindPaging ignores this one. That is why the
  // requests below hold the start 2 only once.
  tap(view, more);
  await untilRequested('/records', 2);
  view.refresh({ CITY: 'Agra' });
  await shows(view, 'N-9');
  // The answer for the second page arrives after the refresh has been drawn. Added now, N-3 and
  // N-4 would stand below a filtered list that they do not belong to.
  await commands.releaseAnswers('/records');
  await requests.untilAnswered();
  expect(shownNumbers(view)).toEqual(['N-9']);
  expect((await requestsSent()).map(({ start, CITY }) => [start, CITY])).toEqual([
    ['0', undefined],
    ['2', undefined],
    ['0', 'Agra'],
  ]);
});

it('after a filter that does not come, the next page follows the rows on the screen', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 5 },
    { status: 500 },
    { records: parcels(3, 4), total: 5 },
  );
  const view = openList();
  await shows(view, 'N-1', 'N-2');
  const choice = { xType: 'string', searchType: 'contains', column: 'CITY' };
  // The answer to this filter is the failure with status 500, so the rows on the screen remain
  // unfiltered.
  view.rendererData.setFilteredData(choice, [{ name: 'string_contains', value: 'Agra' }]);
  await vi.waitFor(() => expect(view.model.isRunning).toBe(false));
  tap(view, more);
  await shows(view, 'N-1', 'N-2', 'N-3', 'N-4');
  const filters = (await requestsSent()).map(({ FILTER1_VALUE_TXT }) => FILTER1_VALUE_TXT);
  // The third request carries no filter again. Had the failed one been kept, the next page would
  // hold filtered records below unfiltered rows.
  expect(filters).toEqual([undefined, 'Agra', undefined]);
});

it('local records give way to those of the server, also further down', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 5, held: true },
    { records: parcels(3, 4), total: 5 },
  );
  // Answers each load with local records while the request still goes to the server, as cancelLoad
  // is false. The first page gets one local record and each later page three, so both differ in
  // number from the two that the server sends.
  VWEH.registerHandler('L1', 'beforeDataLoad', (_id, { start }, _state, answer) => {
    const local = parcels(...(Number(start) > 0 ? [7, 8, 9] : [1]));
    answer({ response: { value: { ALL_RECORDS: local }, cancelLoad: false } });
  });
  const view = openList();
  await shows(view, 'N-1');
  // The later pages depend on the server's records.
  tap(view, more);
  await commands.releaseAnswers('/records');
  await shows(view, 'N-1', 'N-2');
  tap(view, more);
  await shows(view, 'N-1', 'N-2', 'N-3', 'N-4');
  VWEH.unregisterHandler('L1', 'beforeDataLoad');
  // The second page had three local records for a moment and then two from the server. Numbers
  // without a gap show that the local ones have left the list's data and not just the screen.
  expect(view.listData.records.map(({ REC_CURR }) => REC_CURR)).toEqual([0, 1, 2, 3]);
});

it('records that business code merges into each page stand in a growing list once', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 5 },
    { records: parcels(3, 4), total: 5 },
    { records: parcels(5), total: 5 },
  );
  // The same two records are merged into every page, and uniqueColumn lets the list recognise them
  // by NO.
  const ALL_RECORDS = parcels(8, 9);
  VWEH.registerHandler('L1', 'beforeDataLoad', (_id, _params, _state, answer) =>
    answer({ response: { value: { ALL_RECORDS }, dataMerge: true, uniqueColumn: 'NO' } }),
  );
  onTestFinished(() => VWEH.unregisterHandler('L1', 'beforeDataLoad'));
  const view = openList();
  const first = ['N-1', 'N-2', 'N-8', 'N-9'];
  await shows(view, ...first);
  tap(view, more);
  await shows(view, ...first, 'N-3', 'N-4');
  tap(view, more);
  await shows(view, ...first, 'N-3', 'N-4', 'N-5');
  // Four records from the first page, two from the second and one from the third make seven,
  // numbered without a gap or a repeat.
  expect(view.listData.records.map(({ REC_CURR }) => REC_CURR)).toEqual([0, 1, 2, 3, 4, 5, 6]);
});

it('each selected cell counts, also beside another one of its row', async () => {
  await answerLists({ records: parcels(1, 2) });
  const view = openList({ FLD_SELECTION_TYPE: 'CELL_MULTIPLE' });
  await shows(view, 'N-1', 'N-2');
  const cells = ['NO', 'CITY'].map(
    (id) => `[data-grid-records]:first-child [data-item-id="${id}"]`,
  );
  for (const cell of cells) tap(view, cell);
  // The selection holds the record once for each selected cell, so NO and CITY of the first row
  // give N-1 twice. Letting one cell go must take away one entry only, or the row would lose its
  // other cell.
  await vi.waitFor(() => expect(selectedNumbers(view)).toEqual(['N-1', 'N-1']));
  tap(view, cells[1] ?? '');
  await vi.waitFor(() => expect(selectedNumbers(view)).toEqual(['N-1']));
});

it('asks before it selects all, when there is more to load', async () => {
  // A plain function, because an arrow function cannot be called with new. It stands in for the
  // dialog and lets the test reach the handlers that the list passes to it.
  const Dialog = vi.fn(function (this: object) {
    Object.assign(this, { show: vi.fn(), close: vi.fn() });
  });
  replace(vq, 'Dialog', standIn(Dialog));
  await answerLists({ records: parcels(1, 2), total: 3 }, { records: parcels(3), total: 3 });
  const view = openList({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' });
  await shows(view, 'N-1', 'N-2');
  const all = '[data-vq-input="rowselection-col"] input';
  tap(view, all);
  const [question] = Dialog.mock.lastCall as unknown as [Record<string, () => void>];
  // Until the question is answered, nothing may be selected, and the box that was tapped has to be
  // clear again.
  expect(selectedNumbers(view)).toEqual([]);
  expect(find(view, all).prop('checked')).toBe(false);
  question.okHandler?.();
  expect(selectedNumbers(view)).toEqual(['N-1', 'N-2']);
  expect(find(view, '.vq-row-active')).toHaveLength(2);
  expect(find(view, all).prop('checked')).toBe(true);
  tap(view, more);
  await shows(view, 'N-1', 'N-2', 'N-3');
  // N-3 has just arrived and is not selected, so the box for all rows can no longer be ticked.
  expect(find(view, all).prop('checked')).toBe(false);
  // All three records are loaded by now, so this tap selects them without a question, and the
  // dialog is still counted once at the end.
  tap(view, all);
  expect(selectedNumbers(view)).toEqual(['N-1', 'N-2', 'N-3']);
  tap(view, all);
  expect(selectedNumbers(view)).toEqual([]);
  expect(Dialog).toHaveBeenCalledTimes(1);
});

it('shows below a row what has no room beside it', async () => {
  await answerLists({ records: [{ NO: '<i>1</i>', CITY: 'Pune', AMT: '<i>5</i> &amp; 6' }] });
  // The priority makes this the column that gives way in a narrow window, and its value then moves
  // to the line below the row.
  const hidden = column('AMT', 'string', { FLD_PRIORITY: '2' });
  const view = openList({
    FLD_COLUMN_LIST: [column('NO'), column('CITY'), hidden],
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
  });
  await shows(view, '<i>1</i>');
  expect(find(view, box(0)).attr('aria-label')).toBe('<i>1</i>');
  const expander = '[data-item-id="row-expander"]';
  find(view, expander)[0]?.focus();
  await userEvent.keyboard('{Enter}');
  const details = () => find(view, '.vq-hidden-row__content > :visible').text();
  // The tags are shown as text while the entity is decoded once, just as a cell would show the
  // value.
  expect(details()).toBe('LBL_AMT : <i>5</i> & 6');
  const openAll = () =>
    userEvent.dblClick(find(view, '[data-vq-input="rowexpand-All"]')[0] as HTMLElement);
  // The double click has to count as one tap, since a second one would close the rows again.
  await openAll();
  // A new order draws new rows, and the details that belonged to the old ones must go with them.
  view.sortColumn('NO', 'ASC');
  await vi.waitFor(() => expect(find(view, '.vq-hidden-row')).toHaveLength(0));
  await openAll();
  expect(details()).toBe('LBL_AMT : <i>5</i> & 6');
  // With enough room the column returns to the table, so the details below the row and the button
  // that opens them are no longer needed.
  await page.viewport(1200, 800);
  await vi.waitFor(() => expect(find(view, '.vq-hidden-row')).toHaveLength(0));
  expect(find(view, `${expander}:visible`)).toHaveLength(0);
  expect(find(view, '[data-item-id="AMT"]:visible')).toHaveLength(1);
  // Goes back to the narrow window that the following tests count on.
  await page.viewport(360, 780);
});

it('links and boxes below a row do what their own in the cells do', async () => {
  const heard = vi.fn();
  // Both events are recorded by the same function, so the expectation further down also checks
  // their order.
  for (const event of [VWEC.DRILL_DOWN, VWEC.CELL_DATA_CHANGE]) {
    VWEH.registerHandler('L1', event, (id, value) => heard(id, value));
    onTestFinished(() => VWEH.unregisterHandler('L1', event));
  }
  await answerLists({ records: [{ NO: 'N-1', CITY: 'Pune', PAID: 'N', SENT: 'N' }] });
  const narrow = { FLD_PRIORITY: '2' };
  const view = openList({
    FLD_COLUMN_LIST: [
      column('NO'),
      column('CITY', 'string', { ...narrow, FLD_DD_REQ_IND: 'Y' }),
      column('PAID', 'boolcheck', narrow),
      column('SENT', 'boolcheck', narrow),
    ],
  });
  await shows(view, 'N-1');
  const expander = '[data-item-id="row-expander"]';
  await userEvent.dblClick(find(view, expander)[0] as HTMLElement);
  // Again a double click that may be reported only once.
  await page.getByRole('link', { name: 'Pune' }).dblClick();
  for (const box of find(view, '.vq-hidden-row input')) box.click();
  expect(heard.mock.calls).toEqual([
    ['CITY', 'Pune'],
    ['PAID', 'true'],
    ['SENT', 'true'],
  ]);
  // Each change adds a copy of the row. The second starts from the first, as changeCell merges the
  // last copy of the same row, so it holds both PAID and SENT.
  expect(view.getModifiedData()).toMatchObject([{ PAID: 'true' }, { PAID: 'true', SENT: 'true' }]);
  // The first tap closes the details and the second opens them again, where the boxes have to show
  // the changed values and not the original N.
  for (const _ of ['close', 'open']) tap(view, expander);
  expect(find(view, '.vq-hidden-row input:checked')).toHaveLength(2);
});

it('a table that is too wide scrolls while the pointer rests on its end', async () => {
  const ids = Array.from({ length: 9 }, (_, index) => `COLUMN${index}`);
  await answerLists({ records: [Object.fromEntries(ids.map((id) => [id, 'a-long-value']))] });
  const view = openList({ FLD_COLUMN_LIST: ids.map((id) => column(id)) });
  const arrows = () => find(view, '.vq-pan:visible').toArray();
  // At the start there is nothing to the left, so only the arrow on the right is visible. The left
  // one joins it as soon as the table has moved.
  await vi.waitFor(() => expect(arrows()).toHaveLength(1));
  const [right] = arrows() as [HTMLElement];
  await userEvent.hover(right);
  await vi.waitFor(() => expect(arrows()).toHaveLength(2));
  expect(right.matches('.vq_panRight.active')).toBe(true);
  await userEvent.unhover(right);
  expect(right.matches('.active')).toBe(false);
  await userEvent.hover(right);
  // Goes beyond the end, and the browser stops at the last position. The arrow must then hide and
  // stop being active although the pointer still rests on it.
  find(view, '.table-responsive')[0]?.scrollTo(9999, 0);
  await vi.waitFor(() => expect(right.matches('.hidden:not(.active)')).toBe(true));

  // Gives the width in pixels that is still out of sight on the right; at the end it is about 0.
  const hiddenWidth = () => {
    const [frame] = find(view, '.table-responsive') as unknown as [HTMLElement];
    return frame.scrollWidth - frame.clientWidth - frame.scrollLeft;
  };
  const [last] = find(view, 'td:visible').toArray().slice(-1) as [HTMLElement];
  last.textContent = '89,983.50'.repeat(9);
  // Read right after the text has changed, before the list can react. It proves that the cell
  // really made the table wider, as the next check would otherwise pass without any scrolling.
  expect(hiddenWidth()).toBeGreaterThan(1);
  // The list was at its end and has to follow when the end moves. One pixel is allowed, because
  // scroll positions can be fractions while the widths are rounded.
  await vi.waitFor(() => expect(hiddenWidth()).toBeLessThanOrEqual(1));
  const [arrow] = find(view, '.vq_panLeft') as unknown as [HTMLElement];
  const [titles] = find(view, 'thead') as unknown as [HTMLElement];
  expect(arrow.getBoundingClientRect().bottom).toBeLessThanOrEqual(
    titles.getBoundingClientRect().top,
  );
});

it('groups open level by level and keep what is open inside', async () => {
  const city = (number: number) => ({
    GRP_HEADER: `CITY::::C${number}`,
    AMT: number,
    CHILD: [{ GRP_HEADER: 'STATE::::open', CHILD: parcels(number) }],
  });
  // Twelve groups on purpose: the positions 10 and 11 have two digits, while a path may use only
  // one character per level.
  await answerLists({ records: Array.from({ length: 12 }, (_, index) => city(index)) });
  const group = (id: string, position: string) =>
    column(id, 'string', { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: position });
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_COLUMN_LIST: [
      group('STATE', '2'),
      group('CITY', '1'),
      column('NO'),
      column('AMT', 'float', { FLD_SUMMARY_TYPE: 'SUM' }),
    ],
  });
  const groups = () => find(view, '[data-grouped-header]:visible').toArray();
  const toggle = (row?: HTMLElement) =>
    row?.querySelector<HTMLElement>('td[data-header-data]')?.click();
  await vi.waitFor(() => expect(groups()).toHaveLength(12));
  const outer = groups().at(-1);
  // The label comes from the column and the name from the header of the group. The sum of AMT,
  // here 11, stands in brackets beside them.
  expect(outer?.textContent).toMatch(/LBL_CITY : C11\s+\(11\)/);
  toggle(outer);
  // The last visible group is now the inner one that the line above has opened.
  toggle(groups().at(-1));
  expect(shownNumbers(view)).toEqual(['N-11']);
  // The margin narrows the list, as a scroll bar would.
  view.elem.style.marginRight = '15px';
  // The list measures itself again after the change of width, and this must not close the groups
  // or draw them twice.
  await untilMeasured(view.elem);
  expect(shownNumbers(view)).toEqual(['N-11']);
  toggle(outer);
  // The inner group is hidden with the outer one but keeps its class for being open. So one tap is
  // enough below to bring N-11 back.
  expect(groups()).toHaveLength(12);
  expect(shownNumbers(view)).toEqual([]);
  toggle(outer);
  expect(shownNumbers(view)).toEqual(['N-11']);
});

it('the name of a group is plain text, unless business code has written markup there', async () => {
  onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.BEFORE_TEMPLATE_LOAD));
  const cities = ['Bolts <M8> &amp; <b>Co</b>', 'Pune'];
  await answerLists({ records: cities.map((city) => ({ GRP_HEADER: `CITY::::${city}` })) });
  // Changes only the second group, so the first keeps the text of the server. The list has to
  // remember which headers were written here, as drawGroups chooses between plain text and markup
  // by that.
  VWEH.registerHandler(
    'L1',
    VWEC.BEFORE_TEMPLATE_LOAD,
    ({ ALL_RECORDS }: ListValue<ServerGroup>) => {
      const [, group] = ALL_RECORDS || [];
      if (group) group.GRP_HEADER = 'CITY::::<b onclick="alert()">Pune</b>';
    },
  );
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_COLUMN_LIST: [column('CITY', 'string', { FLD_GROUPED_IND: 'Y' }), column('NO')],
  });
  const titles = ['LBL_CITY : Bolts <M8> & <b>Co</b>', 'LBL_CITY : Pune'];
  const shown = () => find(view, '.group_headerData').get();
  await vi.waitFor(() => expect(shown().map((one) => one.textContent.trim())).toEqual(titles));
  // Just one bold element may exist: the tags in the name from the server stay text, while those
  // of the handler become an element. Its onclick attribute has been removed on the way.
  const [bold, ...others] = find(view, '.group_headerData b');
  expect(bold?.outerHTML).toBe('<b>Pune</b>');
  expect(others).toHaveLength(0);
});

it.each([
  ['cells', {}, '[data-item-id="NO"]'],
  ['a template', { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '&lt;p&gt;{{record.1.VALUE}}' }, 'p'],
])('a group draws its records as %s, and only those count as rows', async (_, rows, values) => {
  const city = (name: string, CHILD: object[]) => ({ GRP_HEADER: `CITY::::${name}`, CHILD });
  await answerLists({ records: [city('A', parcels(1, 2)), city('B', parcels(3)), city('C', [])] });
  const [loaded, rendered] = [vi.fn(), vi.fn()];
  VWEH.registerHandler('L1', VWEC.AFTER_TEMPLATE_LOAD, loaded);
  VWEH.registerHandler('L1', VWEC.WIDGET_RENDERED, rendered);
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_COLUMN_LIST: [column('CITY', 'string', { FLD_GROUPED_IND: 'Y' }), column('NO')],
    ...rows,
  });
  const toggle = (path: number) => tap(view, `tr[data-row-index="${path}"] > [data-header-data]`);
  const shown = () => find(view, `.group_headerData, ${values}`).filter(':visible').text();
  const showsText = (text: string) =>
    vi.waitFor(() => expect(shown().replaceAll('LBL_CITY : ', '').trim()).toBe(text));
  await showsText('A B C');
  // The lines of the groups are on the screen and the widget counts as rendered, but no records
  // have been drawn, so the event for loaded rows has not been sent.
  expect([loaded.mock.calls.length, rendered.mock.calls.length]).toEqual([0, 1]);
  // Opens the later group first, so the records of the earlier one have to be inserted between
  // lines that already exist and not added at the end.
  toggle(1);
  toggle(0);
  await showsText('AN-1N-2 BN-3 C');
  expect(loaded).toHaveBeenCalled();
  toggle(0);
  await showsText('A BN-3 C');
  toggle(2);
  // The note has to follow the line of its own group directly. It comes from the template for
  // cells even if the records have one of their own, as drawRecords uses that one for an empty
  // group.
  expect(find(view, '[data-row-index="2"] + .no-data:visible')).toHaveLength(1);
});

it('the tab key reaches the rows of each group, in whatever order they open', async () => {
  const city = (name: string, CHILD: object[]) => ({ GRP_HEADER: `CITY::::${name}`, CHILD });
  await answerLists({ records: [city('A', parcels(1, 2)), city('B', parcels(3))] });
  const opened = vi.fn();
  VWEH.registerHandler('L1', VWEC.ROW_CLICK, (_, { NO }) => opened(NO));
  onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.ROW_CLICK));
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_COLUMN_LIST: [column('CITY', 'string', { FLD_GROUPED_IND: 'Y' }), column('NO')],
  });
  await vi.waitFor(() => expect(find(view, '[data-grouped-header]')).toHaveLength(2));
  // The second group opens first, so the order of drawing differs from the order on the screen.
  for (const path of [1, 0]) tap(view, `tr[data-row-index="${path}"] > [data-header-data]`);
  await shows(view, 'N-1', 'N-2', 'N-3');
  expect(find(view, '[data-grid-records][tabindex="0"]')).toHaveLength(3);
  // Counted by the order in the document, the second row is N-2, although N-3 was drawn before it.
  find(view, '[data-grid-records]')[1]?.focus();
  await userEvent.keyboard('{Enter}');
  expect(opened.mock.calls).toEqual([['N-2']]);
});

it.each([
  ['cells', {}, '[data-grid-records]'],
  ['a template', { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '{{record.0.VALUE}}' }, '.ws-list-row'],
])('the enter key picks a record that is drawn as %s from a list for it', async (_, more, rows) => {
  await answerLists({ records: parcels(1, 2) });
  const picked = vi.fn();
  VWEH.registerHandler('L1', VWEC.ROW_DBLCLICK, (_, { NO }) => picked(NO));
  onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.ROW_DBLCLICK));
  const view = openList({ FLD_VIEW_TYPE: 'LIST', ...more });
  // Set right after opening, before the rows are drawn. With the events off and only a listener
  // for the double click, the enter key has to act as that double click.
  Object.assign(view.viewConf, { enableEvents: false, listeners: { [VWEC.ROW_DBLCLICK]: [] } });
  await vi.waitFor(() => expect(find(view, `${rows}[tabindex="0"]`)).toHaveLength(2));
  find(view, rows)[1]?.focus();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(picked.mock.calls).toEqual([['N-2']]));
});

it('of two records that are tapped at once, only the first opens its window', async () => {
  await answerLists({ records: parcels(1, 2) });
  const opened: string[] = [];
  VWEH.registerHandler('L1', VWEC.ROW_CLICK, (_, { NO }) => {
    opened.push(NO);
    const window = new ModalWindow({ modalContent: NO });
    onTestFinished(() => window.hideModal());
  });
  onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.ROW_CLICK));
  const view = openList();
  await shows(view, 'N-1', 'N-2');
  // Only setTimeout is replaced, and only after the rows have come, so that the test decides when
  // the delayed taps are handled.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Both clicks happen before either is handled. Once the timers run, the first handler opens a
  // window, and the tap on the second row must find it and be dropped.
  for (const cell of find(view, '[data-item-id="NO"]')) cell.click();
  vi.advanceTimersByTime(300);
  expect(opened).toEqual(['N-1']);
});

it('a tap on what opens a window at once, as a button in a row may, counts for the row too', async () => {
  await answerLists({ records: parcels(1) });
  const tapped = vi.fn();
  VWEH.registerHandler('L1', VWEC.ROW_CLICK, tapped);
  onTestFinished(() => VWEH.unregisterHandler('L1', VWEC.ROW_CLICK));
  const view = openList();
  await shows(view, 'N-1');
  const [cell] = find(view, '[data-item-id="NO"]');
  // This listener opens its window during the click itself, before the delayed tap of the row is
  // handled. Unlike in the test above, the window belongs to the same tap, which therefore still
  // has to reach the row.
  cell?.addEventListener('click', () => {
    const window = new ModalWindow({ modalContent: 'N-1' });
    onTestFinished(() => window.hideModal());
  });
  cell?.click();
  await vi.waitFor(() => expect(tapped).toHaveBeenCalledOnce());
});

it('a group without records asks for them, also after a failure', async () => {
  // A CHILD of null means that the records have to be requested, whereas an empty array would mean
  // that there are none.
  const groups = ['A', 'B'].map((name) => ({ GRP_HEADER: `CITY::::${name}`, CHILD: null }));
  await answerLists({ records: groups }, { status: 500 }, { records: parcels(1, 2) });
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_COLUMN_LIST: [column('CITY', 'string', { FLD_GROUPED_IND: 'Y' }), column('NO')],
  });
  await vi.waitFor(() => expect(find(view, '[data-grouped-header]')).toHaveLength(2));
  const open = () => tap(view, 'tr[data-row-index="1"] > [data-header-data]');
  open();
  await vi.waitFor(() => expect(view.model.isRunning).toBe(false));
  // The failed load has left the group closed and not marked as drawn, so the same tap sends the
  // request again.
  open();
  await shows(view, 'N-1', 'N-2');
  tap(view, 'tr[data-row-index="0"] > [data-header-data]');
  // The last answer is used twice, so both groups show the same two records, each below its own
  // line.
  await shows(view, 'N-1', 'N-2', 'N-1', 'N-2');
  const [first, group] = ['A', 'B'].map((name) => ['CHILDDATA', `{"CITY":"${name}"}`]);
  // The first request asks for the groups. The filters of the others name the group that was
  // tapped: B twice, because its first request failed, and then A.
  expect(
    (await requestsSent()).map(({ DATA_REQ_TYPE, GROUP_FILTERS }) => [
      DATA_REQ_TYPE,
      GROUP_FILTERS,
    ]),
  ).toEqual([['GRPDATA', ''], group, group, first]);
});

it('the box for all rows is ticked only while the rows of all open groups are', async () => {
  const city = (name: string, CHILD: object[]) => ({ GRP_HEADER: `CITY::::${name}`, CHILD });
  await answerLists({ records: [city('A', parcels(1)), city('B', parcels(2))] });
  const view = openList({
    FLD_VIEW_TYPE: 'ADVGROUP',
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    FLD_COLUMN_LIST: [column('CITY', 'string', { FLD_GROUPED_IND: 'Y' }), column('NO')],
  });
  const groups = () => find(view, '.group_collapsed > [data-header-data]');
  const isComplete = () => find(view, '[data-vq-input="rowselection-col"] input').prop('checked');
  await vi.waitFor(() => expect(groups()).toHaveLength(2));
  // The double click must count once. Were group A closed again by it, the next tap on the first
  // closed group would hit A instead of B.
  await page.getByText('LBL_CITY : A').dblClick();
  tap(view, box(0));
  expect(isComplete()).toBe(true);
  // Opens B, whose record joins the list unselected. The box for all rows has to be cleared,
  // although the user has not touched a selection.
  groups()[0]?.click();
  expect(isComplete()).toBe(false);
  tap(view, box(1));
  expect(isComplete()).toBe(true);
  view.refresh();
  await vi.waitFor(() => expect(groups()).toHaveLength(2));
  // After the refresh the groups are closed and no records are drawn, so nothing is left that the
  // box could stand for.
  expect(isComplete()).toBe(false);
});

it('an empty level of groups says that it has no records', async () => {
  await answerLists({ records: [{ GRP_HEADER: 'CITY::::A', CHILD: [] }] });
  // Two grouped columns, so the content of group A would be groups again and not records. As it is
  // empty, drawContent still hands it to drawRecords, which shows the note.
  const grouping = ['CITY', 'NO'].map((id) => column(id, 'string', { FLD_GROUPED_IND: 'Y' }));
  const view = openList({ FLD_VIEW_TYPE: 'ADVGROUP', FLD_COLUMN_LIST: grouping });
  await vi.waitFor(() => expect(find(view, '[data-grouped-header]')).toHaveLength(1));
  tap(view, 'td[data-header-data]');
  expect(find(view, '.no-data:visible')).toHaveLength(1);
});

it('a column that business code hides stays hidden in the rows that come later', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 4 },
    { records: parcels(3, 4), total: 4 },
    { records: parcels(5), total: 1 },
  );
  const view = openList({
    FLD_COLUMN_LIST: [column('NO'), column('CITY', 'string', { FLD_VISIBLE_IND: 'N' })],
  });
  await shows(view, 'N-1', 'N-2');
  const texts = () => find(view, 'tbody td:visible').text();
  // Swaps what the metadata says: CITY was hidden and is now shown, and NO the other way round.
  setColumnShown($(view.elem), { columnId: 'CITY' }, true);
  setColumnShown($(view.elem), { columnId: 'NO' }, false);
  tap(view, more);
  // Four cities without a number between them: the two rows of the new page follow the change and
  // not the metadata. The refresh below has to keep it too.
  await vi.waitFor(() => expect(texts()).toBe('PuneAgraPuneAgra'));
  view.refresh();
  await vi.waitFor(() => expect(texts()).toBe('Pune'));
});

it('offers to open all rows only while it has some', async () => {
  await answerLists({ records: [] }, { records: parcels(1) });
  const narrow = column('CITY', 'string', { FLD_PRIORITY: '2' });
  const view = openList({ FLD_COLUMN_LIST: [column('NO'), narrow] });
  const buttons = () => find(view, '[data-vq-input="rowexpand-All"]:visible');
  await vi.waitFor(() => expect(find(view, '.no-data')).toHaveLength(1));
  // The column for CITY has no room in this window, so the button would be offered if there were a
  // row to open.
  expect(buttons()).toHaveLength(0);
  view.refresh();
  await shows(view, 'N-1');
  expect(buttons()).toHaveLength(1);
});

it.each([
  [undefined, ['NO']],
  ['2', ['NO', 'CONTEXT']],
])('a column of menus at the position %s leaves %j to be saved', async (FLD_POSITION, saved) => {
  await answerLists({ records: parcels(1) });
  const menus = column('CONTEXT', 'string', { FLD_POSITION });
  const view = openList({ FLD_COLUMN_LIST: [column('NO'), menus] });
  await shows(view, 'N-1');
  view.rendererData.utility.updatePosition();
  expect(view.getListState().headerArrayContent?.map(({ _id }) => _id)).toEqual(saved);
});

it('counts the rows that it shows, of the total that business code has left', async () => {
  await answerLists({ records: parcels(1, 2), total: 9 });
  VWEH.registerHandler('L1', VWEC.BEFORE_TEMPLATE_LOAD, (value) => {
    // Takes itself away in its first call, so it changes only the first answer and no later test
    // hears of it.
    VWEH.unregisterHandler('L1', VWEC.BEFORE_TEMPLATE_LOAD);
    Object.assign(value, { ALL_RECORDS: parcels(1), TOTAL_COUNT: 8 });
  });
  const view = openList();
  // The server sent two records of nine and the handler left one of eight, so the count has to say
  // 1 - 1 and end with 8.
  await vi.waitFor(() => expect(find(view, '.vq-record-count').text()).toMatch(/1 - 1 \D*8$/));
});

it('rows from a template find their records on every page', async () => {
  await answerLists(
    { records: parcels(1, 2), total: 4 },
    { records: parcels(3, 4), total: 4 },
    { records: [] },
  );
  const clicked = vi.fn();
  VWEH.registerHandler('L1', 'rowclick', (_, { NO }) => clicked(NO));
  const view = openList({
    FLD_VIEW_TYPE: 'LIST',
    TEMPLATE_ID: 'T1',
    TEMPLATE_CONFIG: '&lt;p&gt;{{record.0.VALUE}}&lt;&bsol;p&gt;',
  });
  await vi.waitFor(() => expect(find(view, '.ws-list-row').text()).toBe('N-1N-2'));
  tap(view, '[data-item-id="load_next"]');
  await vi.waitFor(() => expect(find(view, '.ws-list-row').text()).toBe('N-3N-4'));
  // The first row of the second page has to lead to N-3. A lookup that began again at the first
  // record ever loaded would find N-1.
  tap(view, '.ws-list-row p');
  await vi.waitFor(() => expect(clicked.mock.calls).toEqual([['N-3']]));
  view.refresh();
  // The answer to the refresh is empty, so the note must show and the rows of the template must be
  // gone.
  const note = '[data-item-id="vq_empty_content"]:visible';
  await vi.waitFor(() => expect(find(view, note)).toHaveLength(1));
  expect(find(view, '.ws-list-row')).toHaveLength(0);
});

it.each([
  ['cells', {}, '[data-grid-records]'],
  ['a template', { TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: '{{record.0.VALUE}}' }, '.ws-list-row'],
])('a list of %s that has become shorter ends without a note', async (_, rowTemplate, rows) => {
  await answerLists({ records: parcels(1, 2), total: 3 }, { records: [], total: 2 });
  const view = openList(rowTemplate);
  await vi.waitFor(() => expect(find(view, rows)).toHaveLength(2));
  tap(view, more);
  // The total of 2 says that the rows on the screen are all there is, so the control for more
  // disappears.
  await vi.waitFor(() => expect(find(view, `${more}:visible`)).toHaveLength(0));
  expect(find(view, rows)).toHaveLength(2);
  // The empty answer is only the end of the list. A note that there are no records would
  // contradict the two rows above it.
  expect(find(view, '.no-data, [data-item-id="vq_empty_content"]:visible')).toHaveLength(0);
});

it('the handler of a menu gets the record, and the list with the id of its widget', async () => {
  await answerLists({ records: parcels(1) });
  const send = vi.fn();
  VMHR.registerHandler('SEND', send);
  const entry = { menu_id: 'SEND', display_key_nm: 'SEND' };
  const view = openList({ FLD_CONTEXT_ACTION_IND: 'Y' }, [{ child_nodes: [entry] }]);
  await shows(view, 'N-1');
  // Has to bubble, as the list listens on its own element and not on each cell.
  const press = new MouseEvent('contextmenu', { bubbles: true, cancelable: true });
  find(view, '[data-item-id="NO"]')[0]?.dispatchEvent(press);
  tap(view, '[data-context-id="SEND"]');
  const [{ record, scope }] = send.mock.calls[0] ?? [{}];
  expect([record.data.NO, scope.widgetID]).toEqual(['N-1', 'L1']);
});

it('rows whose template comes late do not join those of the next answer', async () => {
  await answerLists({ records: parcels(1, 2) }, { records: parcels(3) });
  const row = '<i>{{record.0.VALUE}}</i>';
  const view = openList({ TEMPLATE_ID: 'T1', TEMPLATE_CONFIG: row });
  const { drawings, release } = holdTemplate(row);
  // One drawing for each of the two rows, and both are held, so the first answer is still
  // unfinished when the refresh starts.
  await vi.waitFor(() => expect(drawings).toHaveLength(2));
  view.refresh();
  await vi.waitFor(() => expect(drawings).toHaveLength(3));
  // Lets all three drawings finish together. The two of the first answer come after its rows have
  // been replaced and must be dropped.
  release();
  await vi.waitFor(() => expect(find(view, '.ws-list-row').text()).toBe('N-3'));
});

it('adds a page without searching through the rows that it has', async () => {
  await answerLists({ records: parcels(1, 2), total: 6 }, { records: parcels(3, 4), total: 6 });
  const view = openList();
  await shows(view, 'N-1', 'N-2');
  const body = view.rendererData.listBodyCont;
  const button = find(view, more)[0];
  // Registered after the first page has been drawn, so it resolves with the second.
  const drawn = new Promise((resolve) => {
    VWEH.registerHandler('L1', VWEC.AFTER_TEMPLATE_LOAD, resolve);
  });
  // The spies start only after the button has been looked up, so the searches of the test itself
  // are not counted.
  const [searches, looks] = [vi.spyOn($.fn, 'find'), vi.spyOn($.fn, 'children')];
  button?.click();
  await drawn;
  VWEH.unregisterHandler('L1', VWEC.AFTER_TEMPLATE_LOAD);
  // The contexts of a spy hold the jQuery object of each call, and get turns these into the
  // elements that a search started from.
  const [searched, lookedAt] = [searches, looks].map(({ mock }) =>
    (mock.contexts as JQuery[]).flatMap((found) => found.get()),
  );
  vi.restoreAllMocks();
  // A search that starts at the body of the list, or at an element around it, would pass through
  // all earlier rows and grow slower with each page.
  expect(searched?.filter((root) => root.contains(body))).toEqual([]);
  expect(lookedAt).not.toContain(body);
  await shows(view, 'N-1', 'N-2', 'N-3', 'N-4');
  // There may be one line for loading more, and it has to be the last, below the new rows.
  expect([...body.querySelectorAll('.load-more')]).toEqual([body.lastElementChild]);
});

it('takes the steps of a load from the classes of a script', async () => {
  const { listAjaxCall: Loads, listParamsReady: Steps } = vq.lib;
  const OwnLoads = Class(Loads, {
    createStore(scope: unknown, fields: object) {
      OwnLoads.$superp.createStore.call(this, scope, { ...fields, BRANCH: '7' });
    },
    postload(records: { CITY: string }[], additionalData: object) {
      const known = records.map((record) => ({ ...record, CITY: `${record.CITY}!` }));
      OwnLoads.$superp.postload.call(this, known, additionalData);
    },
  });
  const OwnSteps = Class(Steps, {
    readyParams() {
      OwnSteps.$superp.readyParams.call(this);
      this.initialParams.INPUT_ACTION = 'OPEN_PARCELS';
    },
    setDefaultAddParams() {
      return { ...OwnSteps.$superp.setDefaultAddParams.call(this), limit: 3 };
    },
  });
  // The list looks the classes up in vq.lib when it is built, so both have to be replaced before
  // openList.
  replace(vq.lib, 'listAjaxCall', OwnLoads as typeof Loads);
  replace(vq.lib, 'listParamsReady', OwnSteps as typeof Steps);
  await answerLists({ records: parcels(1, 2, 3), total: 5 }, { records: parcels(4, 5), total: 5 });
  const view = openList();
  await shows(view, 'N-1', 'N-2', 'N-3');
  // The exclamation mark shows that the records passed through the script's postload before they
  // were drawn.
  expect(find(view, '[data-item-id="CITY"]').first().text()).toBe('Pune!');
  tap(view, more);
  await shows(view, 'N-1', 'N-2', 'N-3', 'N-4', 'N-5');
  const own = { BRANCH: '7', INPUT_ACTION: 'OPEN_PARCELS', limit: '3' };
  // The script's limit of 3 replaces the page size of 2, and the next page has to start at 3
  // accordingly. The script's own fields are part of both requests.
  expect(await requestsSent()).toMatchObject([own, { ...own, start: '3' }]);
});

it('lets scripts take the steps of a load, and goes on from the page that they reach', async () => {
  const pages = [parcels(1, 2), parcels(5, 6), parcels(7), parcels(1, 3)];
  await answerLists(...pages.map((records) => ({ records, total: 7 })));
  const view = openList({ FLD_VIEW_TYPE: 'LIST' });
  await shows(view, 'N-1', 'N-2');
  const { params, ajaxCall } = view;
  // With two records per page, the start 4 belongs to the third page. The script skips the second
  // page this way and sets the page number itself afterwards.
  params.updateAddParams('start', 4);
  ajaxCall.setInitialParams();
  ajaxCall.doAjax(view.afterAjax, view);
  params.updateAddParams('currentPage', 3);
  await shows(view, 'N-5', 'N-6');
  tap(view, '[data-item-id="load_next"]');
  await shows(view, 'N-7');
  // The next page after the third starts at 6. The request still names page 3, because it tells
  // the page that the user comes from.
  expect((await requestsSent()).at(-1)).toMatchObject({ start: '6', currentPage: '3' });

  const between = {
    FILTER1_FIELD: 'NO',
    FILTER1_CONSTRAINT: '>',
    FILTER2_FIELD: 'NO',
    FILTER2_CONSTRAINT: '<',
    COLUMN_COUNT: 2,
  };
  params.primaryfilterParams = between;
  ajaxCall.setInitialParams();
  const numbers = await new Promise((resolve) => {
    // With a callback of its own the script gets the answer and the list does not draw it, so N-7
    // is still on the screen below.
    ajaxCall.doAjax(({ response: { value } }) => resolve([value.ALL_RECORDS, value.TOTAL_COUNT]));
  });
  expect(numbers).toMatchObject([[{ NO: 'N-1' }, { NO: 'N-3' }], 7]);
  // The fields travel as text, so the count of 2 arrives as '2'.
  expect((await requestsSent()).at(-1)).toMatchObject({ ...between, COLUMN_COUNT: '2' });
  expect(shownNumbers(view)).toEqual(['N-7']);
  params.clearFilterParams();
  expect(params.primaryfilterParams).toEqual({});
});
