/*
 * Runs whole lists in a browser against a test server, to check what a list keeps when the user
 * leaves it and what it requests when it opens again. Each test opens a list, changes it as a user
 * or business code would, and often opens it anew under the same ids. The results are read from
 * the columns on show, the last request sent and the stored state. The tests share the open list,
 * the server's log and the session storage, which are reset around each of them.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import { preferences } from '#metadata/preferences/preferences';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { dragBy } from '../../../toolkit/splitting/dragFixture';
import { stateStore } from '../../../toolkit/state/stateStore';
import '../classic/simpleLiveGrid';
import '../paging/pagingGrid';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import type { ListGrid } from './listGrid';

askTestServer();

const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE: Column['FLD_DATA_TYPE'] = 'string') => ({
  FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_SORTABLE_IND: 'Y' as const,
  FLD_FILTER_ENABLE_IND: 'Y' as const,
});

const columns = [
  column('NO'),
  column('CITY'),
  column('AMT', 'float'),
  column('EQUIV_AMT', 'float'),
];

/**
 * The key under which the state of the list below is stored. It has to match the ids that
 * openList() gives the widget and its view.
 */
const stateId = 'L1__GRID_V1_GV';
const amount = { FLD_COLUMN_ID: 'AMT', FLD_FILTER_TYPE: '>=', FLD_FILTER_VALUES: ['500', '', ''] };

let opened: ReturnType<typeof openList>;

function open(view: Partial<ViewMetadata> = {}, widget: object = {}): ListGrid {
  // The earlier list has to go first, since the next one has the same ids. Calling this again
  // therefore plays a user who leaves a list and comes back.
  opened?.renderer.destroy();
  opened = openList({ FLD_VIEW_TYPE: 'PAGING', FLD_COLUMN_LIST: columns, ...view }, widget);
  return opened.grid;
}

/** Returns the ids of the columns on show. */
const shown = (grid: ListGrid) =>
  grid.cm.columns.filter(({ hidden }) => !hidden).map(({ id }) => id);

const hide = (grid: ListGrid, id: string) => grid.cm.setHidden(grid.cm.getIndexById(id), true);

const lastSent = () => testServer.sent.at(-1) as RequestParams;

beforeEach(() => {
  // Empties the shared array in place, since the server keeps writing to the same one.
  testServer.sent.length = 0;
  testServer.records = [{ NO: 'N-001', CITY: 'Pune', AMT: '10', EQUIV_AMT: '1' }];
  // INR is the user's own currency, so the header starts with it. The two currencies of the rate
  // card become the entries of the menu.
  vi.spyOn(preferences, 'getEquivalentCurrency').mockReturnValue('INR');
  vi.spyOn(preferences, 'getRateCard').mockReturnValue('R1');
  vi.spyOn(preferences, 'getRatecardCurrencies').mockReturnValue(['INR', 'USD']);
});

afterEach(() => {
  // Destroying comes before clearing, so that anything the list stores on its way out is wiped
  // too. The variable keeps the destroyed list, so the next open() destroys it a second time.
  opened.renderer.destroy();
  sessionStorage.clear();
  vi.restoreAllMocks();
});

test('a list opens as the user has left it, once', () => {
  const first = open({ FILTERS: [amount] });
  // Moves AMT from the third place to the first, which gives AMT, NO, CITY, EQUIV_AMT. Hiding CITY
  // then keeps its position 3 in the state.
  first.cm.moveColumn(2, 0);
  hide(first, 'CITY');
  first.store.singleSort('AMT');
  expect(first.getState()).toEqual({
    _sortInfo: { field: 'AMT', direction: 'ASC', position: 1 },
    _colProperties: ['AMT', 'NO', 'CITY', 'EQUIV_AMT'].map((_id, index) => ({
      _id,
      _hidden: _id === 'CITY' ? 'Y' : 'N',
      _dataindex: _id,
      _position: index + 1,
    })),
    _colFilters: [expect.objectContaining({ _field: 'AMT', _constraint: '>=', _value_txt: '500' })],
  });
  // The state that the user has left wins over the saved view.
  const again = open({ FILTERS: [{ ...amount, FLD_COLUMN_ID: 'NO' }] });
  expect(shown(again)).toEqual(['AMT', 'NO', 'EQUIV_AMT']);
  const fields = { FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>=', sort: 'AMT', dir: 'ASC' };
  expect(lastSent()).toMatchObject(fields);
  // The second list has used up the state and was left unchanged, so the third follows the view
  // again, without any filter.
  expect(shown(open())).toEqual(['NO', 'CITY', 'AMT', 'EQUIV_AMT']);
  expect(lastSent()).not.toHaveProperty('COLUMN_COUNT');
});

test('a classic list also stores its columns, and their widths follow the box', async () => {
  const view: Partial<ViewMetadata> = { FLD_VIEW_TYPE: 'CLASSIC_GRID', FILTERS: [amount] };
  const first = open(view);
  // A currency would add _gvOpt to the state of other lists. The keys expected below show that
  // this kind leaves it out. They include _sortInfo even though nothing is sorted, since the
  // member exists with the value undefined.
  first.store.baseParams.CURRENCY_CD = 'USD';
  first.cm.moveColumn(2, 0);
  hide(first, 'CITY');
  expect(Object.keys(first.getState())).toEqual([
    'columns',
    '_sortInfo',
    '_colProperties',
    '_colFilters',
  ]);
  const again = open(view);
  expect(shown(again)).toEqual(['AMT', 'NO', 'EQUIV_AMT']);
  opened.renderer.setSize(400, 300);
  // The columns take the new width only some time after the box has changed, so this has to poll.
  await expect.poll(() => again.cm.getTotalWidth()).toBeLessThan(400);
});

test('the filters of business code keep their numbers, and a saved state has none of them', () => {
  const extraParamsHandler = (fields: RequestParams) => ({
    ...fields,
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'Pune',
    COLUMN_COUNT: 1,
    IS_FILTER_FORM: 'true',
  });
  const grid = open({ FILTERS: [amount] }, { extraParamsHandler });
  const both = { FILTER1_FIELD: 'CITY', FILTER2_FIELD: 'AMT', COLUMN_COUNT: 2 };
  expect(lastSent()).toMatchObject(both);
  // The joined filters go into the request and not into the store. Otherwise the second load would
  // send CITY twice, and the state below would contain it.
  grid.reload();
  expect(lastSent()).toMatchObject(both);
  expect(grid.getState()._colFilters).toMatchObject([{ _field: 'AMT' }]);
});

test('the filter of a lookup is shown in its column, and the user can clear it alone', () => {
  const extraParamsHandler = (fields: RequestParams) => ({
    ...fields,
    FILTER1_FIELD: 'AMT',
    FILTER1_CONSTRAINT: '>',
    FILTER1_VALUE_TXT: '1',
    FILTER2_FIELD: 'CITY',
    FILTER2_CONSTRAINT: 'contains',
    FILTER2_VALUE_TXT: 'Pu',
    FILTER2_TYPE: undefined,
    LOOKUP_FLAG: 'true',
    COLUMN_COUNT: 2,
    IS_FILTER_FORM: 'true',
  });
  const left = open({ FILTERS: [amount] });
  // Stores the state now, so that it can be compared with what is there after the lookup has
  // opened.
  left.saveState();
  const state = stateStore.get(stateId);
  const grid = open({}, { extraParamsHandler, isLookup: true });
  const filter = grid.gridFilter?.getFilter('CITY');
  expect([filter?.active, filter?.getRows()[0]?.FLD_FILTER_VALUES[0]]).toEqual([true, 'Pu']);
  // The filter on CITY has moved from the widget's fields to the plug-in. It still comes second,
  // because the plug-in's filters follow the remaining one on AMT.
  expect(lastSent()).toMatchObject({ COLUMN_COUNT: 2, FILTER2_VALUE_TXT: 'Pu' });
  filter?.setActive(false);
  // The handler still supplies the filter on CITY with each request. As it has been taken over
  // once, join() now drops it, and only AMT is left.
  grid.refresh();
  expect(lastSent()).toMatchObject({ COLUMN_COUNT: 1, FILTER1_FIELD: 'AMT' });
  expect(lastSent()).not.toHaveProperty('FILTER2_FIELD');
  // The widget itself opens with the user's own arrangement.
  expect([state, stateStore.get(stateId)]).toEqual([left.getState(), state]);
});

test('a simple list opens with the widths that the user has chosen, and otherwise fills its box', async () => {
  /** Resolves with the widths of the columns once they have taken the width of the box. */
  const openIn = async (width: number) => {
    const { cm } = open({ FLD_VIEW_TYPE: 'CLASSIC_GRID' });
    // Listens before the size changes, so that the event can't be missed.
    const isResized = new Promise((resolve) => opened.grid.on('bodyresize', resolve));
    opened.renderer.setSize(width, 300);
    await isResized;
    return cm.columns.map((column) => Math.round(column.width));
  };
  const even = await openIn(600);
  // Sorting changes the state without choosing any width, so the next list must still fill its
  // wider box.
  opened.grid.store.singleSort('NO');
  expect((await openIn(900))[0]).toBeGreaterThan(Number(even[0]));

  await openIn(600);
  const edge = opened.grid.getView().getHeaderCell(0)?.querySelector('.vq-grid-edge');
  dragBy(edge as Element, 60, 0);
  // Only the dragged column grows, by the 60 pixels of the drag. In the box of 900 these widths
  // then win over filling it.
  const chosen = [Number(even[0]) + 60, ...even.slice(1)];
  expect(await openIn(900)).toEqual(chosen);
  // A stored state serves once.
  expect(await openIn(600)).toEqual(even);
});

test('the user chooses the currency of the amounts in their header', () => {
  const grid = open();
  const chosen = vi.fn();
  grid.on('currencychange', chosen);
  // Looks the cell up each time, since a list may draw its header anew.
  const header = () => grid.getView().getHeaderCell(3) as HTMLElement;
  const choose = (currency: string) => {
    header().querySelector<HTMLElement>('[id$="_IMG_$$$"]')?.click();
    const entries = [...document.querySelectorAll<HTMLElement>('.vq-menu [role="menuitem"]')];
    expect(entries.map(({ textContent }) => textContent)).toEqual(['INR', 'USD']);
    entries.find(({ textContent }) => textContent === currency)?.click();
  };
  // When the server fails, the amounts keep the earlier currency, and so do the header and the title bar.
  testServer.isDown = true;
  // The second round proves that the header really went back to INR: choose() sends a request only
  // if the currency in the header changes.
  for (const _ of ['first', 'second']) {
    choose('USD');
    expect(header().textContent).toContain('INR');
    expect(chosen).toHaveBeenLastCalledWith('L1_V1', undefined);
  }
  testServer.isDown = false;
  // The next load requests the currency again.
  grid.reload();
  // The failed choice has stayed in the parameters of the store, so a plain reload sends USD. Once
  // it succeeds, the title bar hears of USD again.
  expect(header().textContent).toContain('USD');
  expect(chosen).toHaveBeenLastCalledWith('L1_V1', 'USD');
  let sent = testServer.sent.length;
  for (const currency of ['INR', 'USD']) {
    choose(currency);
    sent += 1;
    expect(lastSent()).toMatchObject({ CURRENCY_CD: currency, RATECARD: 'R1' });
    expect(testServer.sent).toHaveLength(sent);
    expect(header().textContent).toContain(currency);
  }
  // USD is already in the header, so this sends nothing.
  choose('USD');
  expect(testServer.sent).toHaveLength(sent);
  const again = open();
  const title = () => again.getView().getHeaderCell(3)?.textContent;
  expect(lastSent()).toMatchObject({ CURRENCY_CD: 'USD', RATECARD: 'R1' });
  expect(again.selectedCcy).toBe('USD');
  expect(title()).toContain('USD');
  // The widget has its own selector of the currency, and the header follows that.
  for (const [CURRENCY_CD, shown] of [
    ['EUR', 'EUR'],
    ['', 'INR'],
  ]) {
    again.store.baseParams.CURRENCY_CD = CURRENCY_CD;
    // Loads without the menu, so only the handler for the load event can update the header. After
    // EUR, a load without a code makes it return to the user's own INR.
    again.store.load();
    expect(title()).toContain(shown);
  }
});
