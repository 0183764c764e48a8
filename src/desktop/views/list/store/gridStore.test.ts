/*
 * Drives a `GridStore` by hand, without a server. The mocked `request` merely puts its options
 * into `sent`, so a load stays open until a test calls `answer`, which plays the success or
 * failure of the newest request or of one at a given index. Tests can thus let loads overlap,
 * answer them out of order and read their parameters. `answerLocally` plays business code that
 * listens to `beforeload`. All tests share `sent`, which is emptied before each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import type { Fields } from '#core/store/storeRecord';
import type { RequestOptions } from '../../../toolkit/requests/request';
import { changedRecords } from '../../../wrapper/changedRecords';
import { GridStore, type GridStoreSettings } from './gridStore';
import type { LocalAnswer } from './localAnswer';

/** The requests that wait for an answer, the newest last. */
const { sent } = vi.hoisted(() => ({ sent: [] as RequestOptions[] }));

// Vitest moves this call above the imports. `vi.hoisted` moves `sent` up as well, so the factory
// can refer to it.
vi.mock('../../../toolkit/requests/request', () => ({
  request: (options: RequestOptions) => sent.push(options),
}));

/**
 * Both ends are included: `numbers(1, 45)` makes 45 records.
 */
const numbers = (first: number, last: number): Fields[] =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ NO: `N-${first + index}` }));

const value = (records: Fields[], total = 120) => ({
  ALL_RECORDS: records,
  TOTAL_COUNT: total,
  ADDITIONAL_DATA: { UNIQUE_COLUMN: 'NO' },
});

/** Answers the request at this index, unless it has been aborted. */
function answer(records: Fields[] | undefined, total?: number, index = -1): void {
  const { signal, success, failure } = sent.at(index) as RequestOptions;
  // The mock takes no notice of an abort, so this check does. Without it, a request that was given
  // up would still reach its callbacks.
  if (signal?.aborted) return;
  const text = JSON.stringify({ response: { value: records && value(records, total) } });
  if (records) success?.({ status: 200, responseText: text }, {} as never);
  else failure?.({ status: 500, responseText: '' }, {} as never);
}

const open = (settings?: GridStoreSettings) =>
  new GridStore({
    baseParams: { WIDGET_ID: 'L1' },
    recordType: [{ name: 'NO', direction: 'DESC' }, { name: 'CITY' }],
    ...settings,
  });

const numbersIn = (store: GridStore) => store.rows.map((row) => row.get('NO')).join(' ');

/** Lets business code answer the next loads, one after the other. */
function answerLocally(store: GridStore, ...answers: LocalAnswer['response'][]): void {
  // Each load uses up one answer. An `undefined` in the list, or an empty list, leaves the load to
  // the server. The callback has to run before the return, because `cancelLoad` is read after it
  // to decide whether the request goes out.
  store.on('beforeload', (_store, _options, callback: (answer: LocalAnswer) => void) => {
    const response = answers.shift();
    if (response) callback({ response });
    return !store.cancelLoad;
  });
}

beforeEach(() => {
  sent.length = 0;
});

test('pages join the rows, and a record that is there already takes its new values', () => {
  const store = open();
  store.load();
  answer(numbers(1, 45));
  store.loadNextPage();
  answer([{ NO: 'N-45', CITY: 'Goa' }, ...numbers(46, 89)]);
  // N-45 comes twice, so 45 and 45 records make 89 rows. The next page still starts at 90, since
  // its start counts the records received and not the rows held.
  expect([store.getCount(), store.getById('N-45')?.get('CITY')]).toEqual([89, 'Goa']);
  store.loadNextPage();
  expect(sent.map(({ params }) => params)).toEqual([
    { WIDGET_ID: 'L1' },
    { WIDGET_ID: 'L1', start: 45, limit: 45 },
    { WIDGET_ID: 'L1', start: 90, limit: 45 },
  ]);
});

test('business code changes a record by a copy with its id, or with what else tells it apart', () => {
  const store = open();
  store.load();
  answer([
    { id: 1, NO: '2' },
    { id: 2, NO: '3' },
  ]);
  const copies = [
    { id: '2', CITY: 'Goa' },
    { NO: 2, CITY: 'Pune' },
  ];
  changedRecords(store).updateData(copies, {});
  // The id "2" finds the second row although its id is a number. The other copy has no id, and its
  // NO of 2 finds the first row, whose NO is the text "2".
  expect(store.rows.map((row) => row.get('CITY'))).toEqual(['Pune', 'Goa']);
});

test('a page leaves out no record when others have removed some of those before it', () => {
  const store = open({ bufferSize: 3 });
  store.load();
  answer(numbers(1, 3), 8);
  store.loadNextPage();
  answer(numbers(6, 8), 6);
  // The total fell from 8 to 6, so the records moved up by two and the page from 3 on missed N-4
  // and N-5. The store asks again from 3 - 2 = 1, with a limit of 3 + 2 = 5. Rows already held
  // stay, which is why 8 rows stand beside a paged count of 6.
  expect(sent.at(-1)?.params).toMatchObject({ start: 1, limit: 5 });
  answer(numbers(4, 8), 6);
  expect(numbersIn(store)).toBe('N-1 N-2 N-3 N-4 N-5 N-6 N-7 N-8');
  expect([store.pagedCount, store.pagedTotal]).toEqual([6, 6]);
});

test('sorting begins with the direction of the field, turns round, and asks for the first page', () => {
  const store = open({ groupField: 'CITY' });
  expect([store.singleSort('NONE'), sent.length]).toEqual([false, 0]);
  store.load({ params: { REFRESH_DATA: 'Y', start: 45, limit: 45 } });
  // NO starts with its own direction, DESC, and the second call turns it to ASC. CITY has none and
  // starts with ASC. Neither the start of 45 nor REFRESH_DATA from the load before may carry over.
  for (const field of ['NO', 'NO', 'CITY']) store.singleSort(field);
  const first = { WIDGET_ID: 'L1', start: 0, limit: 45, groupField: 'CITY' };
  expect(sent.slice(1).map(({ params }) => params)).toEqual([
    { ...first, sort: 'NO', dir: 'DESC' },
    { ...first, sort: 'NO', dir: 'ASC' },
    { ...first, sort: 'CITY', dir: 'ASC' },
  ]);
  // A listener that returns false stops the load, and the sort order must then remain that of the
  // rows held.
  store.on('beforeload', () => false);
  store.sort('NO', 'DESC');
  expect(store.sortInfo).toEqual({ field: 'CITY', direction: 'ASC' });
});

test('after a sort that has failed, the next page follows in the order of the rows held', () => {
  const store = open({ sortInfo: { field: 'CITY', direction: 'ASC' } });
  store.load();
  answer(numbers(1, 45));
  store.singleSort('NO');
  answer(undefined);
  store.loadNextPage();
  // The rows are still sorted by CITY. A page in the order of NO would repeat some records and
  // leave out others.
  expect(sent.at(-1)?.params).toMatchObject({ start: 45, sort: 'CITY', dir: 'ASC' });
});

test('only the newest load counts, and a failed one leaves the rows', () => {
  const store = open();
  const failed = vi.fn();
  store.on('loadexception', failed);
  store.load();
  store.load();
  answer(numbers(8, 9));
  // Index 0 is the older load, answered after the newer one. Its two records must not replace N-8
  // and N-9.
  answer(numbers(1, 2), 2, 0);
  expect([numbersIn(store), store.isLoading]).toEqual(['N-8 N-9', false]);
  store.load();
  expect(store.isLoading).toBe(true);
  answer(undefined);
  expect([numbersIn(store), store.isLoading, failed.mock.calls.length]).toEqual([
    'N-8 N-9',
    false,
    1,
  ]);
  store.load();
  store.destroy();
  answer(numbers(1, 2));
  expect(numbersIn(store)).toBe('N-8 N-9');
});

test.each([
  ['', 0],
  [null, 0],
  [{ NO: 'N-3' }, 1],
])('%j in place of a list holds %i records', (ALL_RECORDS, count) => {
  const store = open();
  store.load();
  answer(numbers(1, 2));
  store.load();
  // The text is built here because `value` would add a TOTAL_COUNT. Without one, the total follows
  // the number of records: none for an empty text or null, and one for a single object. The two
  // rows loaded before show that the old ones go.
  const responseText = JSON.stringify({ response: { value: { ALL_RECORDS } } });
  sent.at(-1)?.success?.({ status: 200, responseText }, {} as never);
  expect([store.getCount(), store.totalLength]).toEqual([count, count]);
});

test('business code answers a load in place of the server, which still answers the next one', () => {
  const store = open();
  store.load();
  answerLocally(store, { cancelLoad: true, dataMerge: true, value: value([{ NO: 'X-9' }], 1) });
  expect(store.load()).toBe(false);
  // This is the answer of the earlier request, which comes too late.
  answer(numbers(1, 45));
  expect([numbersIn(store), store.totalLength, store.isLoading]).toEqual(['X-9', 1, false]);
  expect(store.load()).toBe(true);
  answer(numbers(1, 45));
  // Three loads led to two requests, as the second was answered locally and never sent.
  expect([store.getCount(), sent.length]).toEqual([45, 2]);
});

test('business code may answer later, but only the newest load', () => {
  const store = open();
  const callbacks: ((answer: LocalAnswer) => void)[] = [];
  store.on('beforeload', (_store, _options, callback) => {
    callbacks.push(callback);
  });
  store.load();
  store.load();
  const late = (NO: string) => ({ response: { cancelLoad: true, value: value([{ NO }], 1) } });
  callbacks[0]?.(late('OLD'));
  expect(store.getCount()).toBe(0);
  callbacks[1]?.(late('NEW'));
  // This listener returns nothing, so the request goes out too. The local rows show at once while
  // the store is still loading, and the server's answer then replaces them.
  expect([numbersIn(store), store.isLoading]).toEqual(['NEW', true]);
  answer(numbers(1, 2));
  expect(numbersIn(store)).toBe('N-1 N-2');
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // An answer without a response leaves the rows as they are and is logged as an error.
  callbacks[1]?.({});
  expect([numbersIn(store), error.mock.calls.length]).toEqual(['N-1 N-2', 1]);
});

test('rows of business code join those of the server once, and pages count without them', () => {
  const masks: string[] = [];
  vq.LoadMask = { show: () => masks.push('on'), hide: () => masks.push('off') };
  const store = open();
  const merge = {
    dataMerge: true,
    syncMode: true,
    uniqueColumn: 'NO',
    value: value(
      [{ NO: 'N-1', CITY: 'Goa' }, { NO: 'X-9' }, { CITY: 'None' }, { NO: null }, { NO: null }],
      2,
    ),
  };
  // The `undefined` is for the next page, which the server answers alone.
  answerLocally(store, merge, undefined, merge);
  store.load();
  expect([masks, (vq.core.reader as { WIDGET_ID?: string }).WIDGET_ID]).toEqual([['on'], 'L1']);
  answer([{ NO: 'N-1', CITY: 'Pune' }, ...numbers(2, 45)]);
  // Of the five local records, N-1 is also in the server's answer, whose values win. The other
  // four stay, even the two with a NO of null, which don't count as duplicates: 45 + 4 = 49. The
  // next page then starts at 45 and brings the rows to 94.
  expect([store.getCount(), store.getAt(0)?.get('CITY'), masks.join(' ')]).toEqual([
    49,
    'Pune',
    'on off',
  ]);
  store.loadNextPage();
  expect(sent.at(-1)?.params).toMatchObject({ start: 45 });
  answer(numbers(46, 90));
  expect(store.getCount()).toBe(94);
  // The mask also goes after a failure.
  store.load();
  answer(undefined);
  expect([store.getCount(), masks.join(' ')]).toEqual([94, 'on off on off']);
});

test('after a filter, a currency or groups that have failed, the next page is a first one', () => {
  const store = open();
  store.load();
  answer(numbers(1, 45));
  for (const [name, value] of [
    ['FILTER1_VALUE_TXT', 'Pune'],
    ['CURRENCY_CD', 'USD'],
    ['GROUPS', '{}'],
  ] as const) {
    store.baseParams[name] = value;
    store.load();
    answer(undefined);
    store.loadNextPage();
    expect(sent.at(-1)?.params).toMatchObject({ [name]: value });
    // The rows held belong to the old parameters, so no later page can be joined to them. Leaving
    // out `start` asks for the beginning.
    expect(sent.at(-1)?.params).not.toHaveProperty('start');
    answer(numbers(1, 45));
    // REFRESH_DATA doesn't change which records are listed, so paging goes on at 45 despite the
    // new base parameter.
    store.baseParams.REFRESH_DATA = 'Y';
    store.loadNextPage();
    expect(sent.at(-1)?.params).toMatchObject({ start: 45 });
    answer(undefined);
  }
});
