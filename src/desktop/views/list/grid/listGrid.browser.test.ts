/*
 * Runs list grids in a real browser page and checks what the user and business code notice of each
 * load: the mask, the focus, the footer, the headers, the handlers called and the requests sent.
 * Requests are caught in a shared array, and a test plays the server by ending the newest one with
 * `answer` or `fail`. Most tests start with `open`, which draws a grid inside a panel and by
 * default loads at once. The mask goes only some time after an answer, so tests wait for that
 * before they act on the rows. Handlers registered before each test write their calls to a shared
 * list.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { RequestParams } from '#core/server/requestConfig';
import type { Fields } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { formsLostWith, standingForms } from '#forms/submission/standingForms';
import { afterPicture } from '#kit/document/page/afterPicture';
import { Emitter } from '../../../toolkit/base/emitter';
import { Panel } from '../../../toolkit/panel/panel';
import type { RequestOptions } from '../../../toolkit/requests/request';
import { takeRequests } from '../../../toolkit/requests/requestFixture';
import { PagingGrid } from '../paging/pagingGrid';
import { GridStore } from '../store/gridStore';
import { ListGrid } from './listGrid';
import type { ListGridSettings } from './listGridTypes';

/** The requests that wait for an answer, the newest last. */
const sent: RequestOptions[] = [];

takeRequests((request) => void sent.push(request));

/**
 * In the order in which one load calls them. The 'beforeload' here comes after the answer, just
 * before the rows are drawn, unlike the store's event of the same name, which comes before the
 * request.
 */
const steps = ['beforeDataLoad', 'afterDataLoad', 'beforeload', 'aftertemplateload'];

let owner: Panel;
let grid: ListGrid;
let heard: string[];

function open(settings: Partial<ListGridSettings> = {}): void {
  // The grid cuts the ending off its id to get the widget id 'L1', under which the handlers are
  // registered.
  grid = new PagingGrid({
    id: 'L1__GRID',
    cm: [{ id: 'NO', dataIndex: 'NO' }],
    recordType: [{ name: 'NO' }],
    autoLoadStore: true,
    ...settings,
  });
  owner = new Panel({ header: false, layout: 'fit', width: 400, height: 300, items: [grid] });
  const mvh = { alterReqParams: (fields: RequestParams) => ({ ...fields, DAY: 'today' }) };
  // Must happen before the panel is rendered: the first load starts while the grid is drawn, and
  // its request already takes fields from `mvh`.
  Object.assign(owner, { mvConf: new Emitter(), mvh });
  owner.render(document.body);
}

/** Answers the newest request with so many of 120 records. */
function answer(count: number, ADDITIONAL_DATA: Fields | '' = ''): void {
  // Each answer counts from N-0 again, so a second page repeats the values of the first.
  const ALL_RECORDS = Array.from({ length: count }, (_, index) => ({ NO: `N-${index}` }));
  const value = { ALL_RECORDS, TOTAL_COUNT: 120, ADDITIONAL_DATA };
  const responseText = JSON.stringify({ response: { value } });
  // The request stays in the array, so a second call without a new request answers the same one
  // again.
  sent.at(-1)?.success?.({ status: 200, responseText }, {} as never);
}

const fail = () => sent.at(-1)?.failure?.({ status: 500, responseText: '' }, {} as never);

const fieldsSent = () => sent.at(-1)?.params as RequestParams;
const isCovered = () => owner.body.querySelector('.vq-mask') !== null;

beforeEach(() => {
  // Emptied in place, because the function given to `takeRequests` keeps pushing into this same
  // array.
  sent.length = 0;
  heard = [];
  for (const name of steps) {
    VWEH.registerHandler('L1', name, (...given: unknown[]) => {
      // The fourth argument holds the rows of the answer. It is an empty array after a failure,
      // which gives 'afterDataLoad 0'.
      const rows = name === 'afterDataLoad' ? ` ${(given[3] as unknown[]).length}` : '';
      heard.push(name + rows);
    });
  }
});

afterEach(() => {
  owner.destroy();
  for (const name of steps) VWEH.unregisterHandler('L1', name);
});

test('a load covers the list until its end, also when it fails', async () => {
  open();
  expect([isCovered(), grid.store.isLoading]).toEqual([true, true]);
  // A plain reload during a load is dropped, not queued, so there is still one request.
  grid.reload();
  expect(sent).toHaveLength(1);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(heard).toEqual(['beforeDataLoad', 'afterDataLoad 45', 'beforeload', 'aftertemplateload']);
  heard.length = 0;
  grid.reload();
  fail();
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(heard[1]).toBe('afterDataLoad 0');
  // A failed load leaves the 45 earlier rows in place.
  expect(grid.store.getCount()).toBe(45);
});

test('the user would lose an edited cell until the records are loaded again', async () => {
  open({ cm: [{ id: 'NO', dataIndex: 'NO', header: 'No', editor: {} }] });
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  const edit = async () => {
    grid.editing.start(1, 0);
    await userEvent.keyboard('N{Enter}');
  };
  await edit();
  await vi.waitFor(() => expect(standingForms()).toHaveLength(1));
  // Without a button, business code has taken the value at once.
  expect(formsLostWith()).toEqual([]);
  // With such a button in the grid, the edit waits to be saved, so the count goes from 0 to 1.
  const save = document.createElement('button');
  save.className = 'portal_pos_btn';
  grid.element.append(save);
  expect(formsLostWith(owner.element)).toHaveLength(1);
  grid.reload();
  answer(45);
  expect(formsLostWith()).toEqual([]);
});

test('an edit that is still open when the rows are loaded again changes nothing', async () => {
  open({ cm: [{ id: 'NO', dataIndex: 'NO', header: 'No', editor: {} }] });
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  const edited = vi.fn();
  grid.on('celledit', edited);
  grid.editing.start(1, 0);
  // Without Enter the editor stays open, so the value is not yet in the row.
  await userEvent.keyboard('N');
  grid.reload();
  // The edit ends as soon as the load starts, not when the answer comes.
  expect([isCovered(), grid.editing.position]).toEqual([true, undefined]);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect([edited.mock.calls.length, grid.getModifiedData()]).toEqual([0, []]);
});

test('the mask of a newer load stays when an older one has ended', async () => {
  open();
  answer(45);
  // Has to run before the first load's delay is over, so that its last step finds another load
  // under way.
  grid.store.singleSort('NO');
  // This handler is called right after the first load has decided about the mask, so the next
  // check can't come too early.
  await vi.waitFor(() => expect(heard).toContain('aftertemplateload'));
  expect(isCovered()).toBe(true);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
});

test('the keys go on in the same row after a reload, unless the user has left it', async () => {
  open();
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  const focused = () => document.activeElement?.textContent;
  grid.view.focusRow(30);
  grid.reload();
  // The browser takes the focus away from covered elements.
  await expect.poll(() => document.activeElement).toBe(document.body);
  answer(45);
  await expect.poll(focused).toBe('N-30');
  grid.reload();
  // The focused row is missing in this answer.
  answer(20);
  await expect.poll(focused).toBe('N-0');

  grid.reload();
  await expect.poll(() => document.activeElement).toBe(document.body);
  // Stands for a user who has moved on while the list was covered. It lies outside the panel, so
  // the test has to remove it itself.
  const other = document.body.appendChild(document.createElement('button'));
  other.focus();
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(document.activeElement).toBe(other);
  other.remove();
});

test('a load that a listener refuses leaves the list as it was', () => {
  // Without the automatic load, the listener is in place before the first one.
  open({ autoLoadStore: false });
  grid.store.on('beforeload', () => false);
  grid.reload();
  expect([sent.length, isCovered(), grid.store.isLoading]).toEqual([0, false, false]);
});

test('each request has the fields of the widget anew, and a forced refresh counts once', () => {
  const extraParamsHandler = vi.fn((fields: RequestParams) => {
    // Changes the object it is given. If that were shared between requests, TIMES would be 2 in
    // the second one; a copy for each keeps it at 1.
    fields.TIMES = Number(fields.TIMES ?? 0) + 1;
    return fields;
  });
  open({ extraParamsHandler, filterparams: { KIND: 'A' } });
  const own = { TIMES: 1, KIND: 'A', DAY: 'today', WIDGET_ID: 'L1' };
  expect(fieldsSent()).toMatchObject(own);
  answer(45);
  grid.reloadData();
  expect(fieldsSent()).toMatchObject({ ...own, REFRESH_DATA: 'Y' });
  answer(45);
  grid.store.loadNextPage();
  // The 45 rows loaded so far give the start of the next page.
  expect(fieldsSent()).toMatchObject({ ...own, start: 45, limit: 45 });
  expect(fieldsSent()).not.toHaveProperty('REFRESH_DATA');
});

test('a script that reloads more often than answers come sees each of them, and the last one is new', async () => {
  // Read when a request starts, so the request that follows shows whether it took the newest
  // value.
  let buyer = 'Asha';
  const extraParamsHandler = (fields: RequestParams) => ({ ...fields, BUYER: buyer });
  open({ extraParamsHandler });
  // Business code may ask for the records again before each load.
  grid.store.on('beforeload', () => grid.reloadData());
  grid.reloadData();
  buyer = 'Bela';
  grid.reloadData();
  // Both calls fall into the running load and only mark one reload as due.
  expect(sent).toHaveLength(1);
  answer(45);
  expect(grid.store.getCount()).toBe(45);
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  expect(fieldsSent()).toMatchObject({ BUYER: 'Bela', REFRESH_DATA: 'Y' });
  // In between, the user gets at the rows.
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  // A load that follows up shows no mask, so the end of the first load uncovers the list although
  // the second still runs.
  expect(grid.store.isLoading).toBe(true);
  grid.reloadData();
  // A failure also starts the reload that is due, as an answer does.
  fail();
  await vi.waitFor(() => expect(sent).toHaveLength(3));
  expect(isCovered()).toBe(false);
  // Loads at once, even during another load, and is no follow-up, so the mask shows again.
  grid.refresh();
  expect(isCovered()).toBe(true);
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect(sent).toHaveLength(4);
});

test('a page that leaves the box half empty brings the next one, unless the same records come again', async () => {
  open();
  // By then the list knows its first size, which may cause the load of another page.
  await new Promise((resolve) => afterPicture(() => resolve(undefined)));
  answer(3, { UNIQUE_COLUMN: 'NO' });
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  // Three rows don't fill the box of 300 pixels, and 3 of 120 are loaded, so the next page starts
  // at 3.
  expect(fieldsSent()).toMatchObject({ start: 3, limit: 45 });
  answer(3, { UNIQUE_COLUMN: 'NO' });
  await new Promise((resolve) => afterPicture(() => resolve(undefined)));
  // The second answer repeats the unique values N-0 to N-2, so the list grows no longer and the
  // loading stops.
  expect(sent).toHaveLength(2);
});

test('a list with rows of business code asks once more at its end, and then no longer', () => {
  open({ autoLoadStore: false });
  const value = { ALL_RECORDS: [{ NO: 'X-9' }], TOTAL_COUNT: 1 };
  const merges = [{ response: { dataMerge: true, value } }];
  grid.store.on('beforeload', (_store, _options, callback) => {
    // `splice` empties the array, so only the first load gets the additional row.
    for (const merge of merges.splice(0)) callback(merge);
  });
  grid.reload();
  answer(100);
  grid.store.loadNextPage();
  answer(20);
  // 100 and 20 rows from the server and one from business code make 121.
  expect([grid.store.getCount(), sent.length]).toEqual([121, 2]);
  // The positions differ because a scroll to the position of the last page request is ignored.
  for (const top of [9000, 9001, 9002]) {
    grid.fireEvent('bodyscroll', 0, top);
    answer(0);
  }
  // The additional request starts at 120, not 121, since the row of business code doesn't count
  // for paging. Once a request has started at the total, no further one is sent.
  expect([sent.length, fieldsSent().start]).toEqual([3, 120]);
});

test('no page follows records that the user may not see, or that business code has set', async () => {
  open();
  answer(3, { ENTL_ERROR: 'NOT_YOURS' });
  await vi.waitFor(() => expect(heard).toContain('aftertemplateload'));
  // The refusal also removes the three records that came with it.
  expect([grid.store.getCount(), sent.length]).toEqual([0, 1]);
  grid.reload();
  answer(45);
  // Added rows leave the total at 120, while the call below replaces the rows and makes their
  // number, 60, the total.
  grid.store.loadData([{ NO: 'Y' }], true);
  expect(grid.store.totalLength).toBe(120);
  grid.store.loadData(Array.from({ length: 60 }, () => ({ NO: 'X' })));
  grid.fireEvent('bodyscroll', 0, 9000);
  expect([grid.store.totalLength, sent.length]).toEqual([60, 2]);
});

test('the footer calls a list empty only when the first answer has come', async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LOADING: 'Loading', NO_DATA_TO_DISP: 'Nothing' });
  open();
  const footer = () => owner.body.querySelector('.vq-list-grid')?.textContent;
  await new Promise((resolve) => afterPicture(() => resolve(undefined)));
  expect(footer()).toContain('Loading');
  fail();
  // The button that loads again can be used.
  expect(owner.body.querySelector<HTMLButtonElement>('[role=toolbar] button')?.disabled).toBe(
    false,
  );
  // The text of the notice and the label of its button run together in `textContent`, hence no
  // space.
  await vi.waitFor(() => expect(footer()).toBe('This could not be loaded.Try again'));
  grid.reload();
  answer(0);
  await vi.waitFor(() => expect(footer()).toBe('Nothing'));
});

test('an answer renames the columns that it names, and they keep these headers', () => {
  const tax = { id: 'TAX', header: 'Tax', tooltip: 'Tax' };
  // Two columns share the id TAX, and a new name applies to both.
  open({ cm: [{ id: 'NO', header: 'Number' }, tax, { ...tax, header: 'Tax due' }] });
  const headers = () =>
    [...owner.body.querySelectorAll<HTMLElement>('th')].map((cell) => [
      cell.querySelector('.x-grid3-hd-inner')?.textContent,
      cell.dataset.originalTitle,
    ]);
  const name = 'Tax & duty <b>of 18 %</b>';
  // The entity is decoded, but the tags stay visible as plain text in the header and its tooltip.
  const written = 'Tax &amp; duty <b>of 18 %</b>';
  // Null keeps the present header, and a name for an unknown column is ignored.
  answer(45, { MODIFIED_COLUMN_NAMES: { TAX: written, NO: null, NONE: 'None' } });
  const renamed = [
    [name, name],
    [name, name],
  ];
  expect(headers()).toEqual([['Number', undefined], ...renamed]);
  grid.reload();
  answer(45);
  expect(headers()).toEqual([['Number', undefined], ...renamed]);
  grid.reload();
  // Names count even if the answer has no records.
  answer(0, { MODIFIED_COLUMN_NAMES: { NO: 'Invoice' } });
  expect(headers()).toEqual([['Invoice', 'Invoice'], ...renamed]);
});

test('a script shows a store of its own in any panel, and asks for its records without a widget', async () => {
  const store = new GridStore({ baseParams: { KIND: 'A' }, data: [{ NO: 'X' }] });
  grid = new ListGrid({ id: 'OWN', cm: [{ id: 'NO', dataIndex: 'NO' }], store });
  // This panel has neither `mvConf` nor `mvh`, so the grid must work without them.
  owner = new Panel({ header: false, layout: 'fit', width: 400, height: 300, items: [grid] });
  owner.render(document.body);
  await expect.poll(() => owner.body.textContent).toContain('X');
  grid.reload();
  // An exact comparison: no field of a widget may be added to those of the script's store.
  expect(fieldsSent()).toEqual({ KIND: 'A' });
  answer(45);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
  expect([grid.store, store.getCount()]).toEqual([store, 45]);
});

test('a list says what it loads, if it has a text of its own for that', () => {
  open({ loadingMsg: 'Loading <orders>' });
  // The brackets show as written, so the text is not read as markup.
  expect(owner.body.querySelector('.vq-mask')?.textContent).toBe('Loading <orders>');
  answer(0);
});
