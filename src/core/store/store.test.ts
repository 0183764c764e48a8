/*
 * Checks which requests a store sends and what it does with the answers, without a server. The
 * mocked `ajax` only records its options, so nothing is answered until a test calls the callbacks
 * of a recorded request, with `answerNewest` for the latest one or through `requests()` for an
 * earlier one. The recorded calls are shared by all tests here and are cleared before each, so
 * that `requests()[0]` is the first load of the running test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { LOGGER } from '../log/logger';
import { ajax } from '../server/ajax';
import { answerNewest, idsOf, listAnswer, openStore, recordsOf, requests } from './fixtures';

vi.mock('../server/ajax', () => ({ ajax: vi.fn() }));

beforeEach(() => void vi.mocked(ajax).mockClear());

test('a single record in place of a list is a list of one', () => {
  const { store, load } = openStore({});
  store.loadRemoteData();
  const [record] = recordsOf(7);
  answerNewest(listAnswer(record as never, '1'));
  expect(idsOf(store.records)).toEqual([7]);
  expect(load).toHaveBeenCalledOnce();
});

describe('paging', () => {
  // The pages repeat the same IDs, yet accumulating them must give 25 records: equal IDs from the
  // server are not merged.
  const pages = [
    recordsOf(...Array(10).keys()),
    recordsOf(...Array(10).keys()),
    recordsOf(...Array(5).keys()),
  ];

  test.each([
    { accumulate: false, held: [10, 10, 5] },
    { accumulate: true, held: [10, 20, 25] },
  ])('goes on to the end and then asks no more (accumulate $accumulate)', (row) => {
    // The page size is a text here, and the constructor parses it, so the requests below carry the
    // number 10.
    const { store, load } = openStore({ accumulate: row.accumulate, bufferSize: '10' });
    const held = pages.map((page) => {
      store.loadRemoteData();
      answerNewest(listAnswer(page, '25'));
      return store.getCount();
    });
    expect(held).toEqual(row.held);
    expect(requests().map(({ params }) => params)).toEqual([
      { start: 0, limit: 10 },
      { start: 10, limit: 10 },
      { start: 20, limit: 10 },
    ]);
    // The offset grows by the records received, 10 + 10 + 5, and not by the limit, which would
    // give 30.
    expect(store.start).toBe(25);
    // Rows are numbered across all pages, so the last one is 24 even when the store holds just the
    // five records of the last page.
    expect(store.records.at(-1)?.REC_CURR).toBe(24);

    // The offset 25 has reached the total '25', so `holdsAll` is true. The empty "load" still
    // tells the view that its wait is over.
    expect(store.loadRemoteData()).toBe(false);
    expect(load).toHaveBeenLastCalledWith([]);
    expect(ajax).toHaveBeenCalledTimes(3);
  });

  test.each([
    { answer: listAnswer(recordsOf(1, 2), '8'), name: 'the total fits the page, as texts too' },
    { answer: listAnswer([], 0), name: 'there are no records' },
  ])('stops when $name, until a reload', ({ answer }) => {
    const { store } = openStore({ autoLoad: true, bufferSize: '10' });
    answerNewest(answer);
    // In the first case the offset is 2 of 8, but a total of 8 fits a page of 10, which is enough
    // for `holdsAll`.
    expect(store.loadRemoteData()).toBe(false);
    // A reload resets `loadedOnce`, without which `holdsAll` is false whatever the total.
    store.reload();
    expect(ajax).toHaveBeenCalledTimes(2);
  });

  test('a reload asks for the offset that the parameters hold', () => {
    const { store } = openStore({ params: { start: 20 }, accumulate: false, autoLoad: true });
    store.reload();
    answerNewest(listAnswer(recordsOf(1, 2), 25));
    expect(requests().map(({ params }) => params?.start)).toEqual([20, 20]);
    // The reload set the store's own offset to 0, so two records lead to 2 and not to 22.
    expect(store.getParams().start).toBe(2);
  });
});

describe('the request', () => {
  test('listeners of "beforeload" add to this request alone', () => {
    // The listener gets a new, empty object. `applyIf` then fills in only what is missing from the
    // store's parameters, so 'NAME' wins here and the store keeps 'ID'.
    const beforeload = (params: Record<string, unknown>) => {
      params.sort = 'NAME';
    };
    const { store } = openStore({ params: { sort: 'ID', A: 1 }, listeners: { beforeload } });
    store.loadRemoteData();
    expect(requests()[0]?.params).toEqual({ sort: 'NAME', A: 1, start: 0 });
    expect(store.getParams().sort).toBe('ID');
  });

  test('new parameters wait for the next load', () => {
    const { store } = openStore({ params: { sort: 'ID', A: 1 } });
    store.updateParams({ sort: 'NAME' });
    expect(ajax).not.toHaveBeenCalled();
    store.loadRemoteData();
    expect(requests()[0]?.params).toEqual({ sort: 'NAME', A: 1, start: 0 });
  });

  test('a listener can refuse it', () => {
    // Only the value false refuses a load; a listener that returns nothing lets it pass.
    const { load } = openStore({ autoLoad: true, listeners: { beforeload: () => false } });
    expect(ajax).not.toHaveBeenCalled();
    expect(load).not.toHaveBeenCalled();
  });

  test('a failed one raises "loadfailed" and leaves the records alone', () => {
    const loadfailed = vi.fn();
    const { store, load } = openStore({ autoLoad: true, listeners: { loadfailed } });
    // One record of two leaves something to load, otherwise the next call would send no request.
    answerNewest(listAnswer(recordsOf(1), 2));
    store.loadRemoteData();
    const failed = {} as XMLHttpRequest;
    // A `complete` without an earlier `success` is how the store recognises a failure.
    requests()[1]?.complete?.(failed);
    expect(loadfailed).toHaveBeenCalledWith(failed);
    expect(load).toHaveBeenCalledTimes(1);
    expect(idsOf(store.records)).toEqual([1]);
  });
});

describe('an answer', () => {
  test('to a load from before a reload, or for a store that has ended, is dropped', () => {
    const loadfailed = vi.fn();
    const { store, load } = openStore({ autoLoad: true, listeners: { loadfailed } });
    store.reload();
    answerNewest(listAnswer(recordsOf('new'), 1));
    // The first request belongs to the load before the reload. Its `success` must not add records,
    // and its `complete` must not report a failure.
    requests()[0]?.success?.(listAnswer(recordsOf('old', 'old too'), 2));
    requests()[0]?.complete?.({});
    expect(load).toHaveBeenCalledTimes(1);
    expect(loadfailed).not.toHaveBeenCalled();
    expect(idsOf(store.records)).toEqual(['new']);

    store.reload();
    store.destroy();
    // The ended store has no records left, so processing this answer would work on undefined.
    expect(() => answerNewest(listAnswer(recordsOf('late'), 1))).not.toThrow();
    expect(store.records).toBe(undefined);
  });

  test('without a list leaves the records alone, and the view still hears of it', () => {
    const { store, load } = openStore({ autoLoad: true });
    answerNewest(listAnswer(recordsOf(1), 3));
    store.loadRemoteData();
    // The text stands where the list should be. "load" then passes the records already held, and
    // the text itself as the third argument.
    answerNewest(listAnswer('none', 3));
    const additionalData = { UNIQUE_COLUMN: 'ID' };
    expect(load).toHaveBeenLastCalledWith(
      [expect.objectContaining({ ID: 1 })],
      additionalData,
      'none',
    );
  });

  test('that cannot be read does not keep the view waiting', () => {
    const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
    const { load } = openStore({ autoLoad: true });
    // A null record makes the processing throw. The error is logged and "load" is raised all the
    // same.
    answerNewest(listAnswer([null], 1));
    expect(load).toHaveBeenCalledTimes(1);
    expect(error.mock.lastCall?.[0]).toBe('Error occured in store processing data : ');
    error.mockRestore();
  });
});
