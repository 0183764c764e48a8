/*
 * Checks how a widget's business code takes part in the loads of a store: it can delay a request,
 * change its parameters, add local records, cancel the load or rewrite the server's answer.
 * `openWidget` registers the handler before it opens the store, because `autoLoad` asks the
 * handler from the constructor. From there a test controls both sides, the handler through the
 * `answer` callback and the server through the mocked `ajax`. Fake timers stand in for the wait of
 * 100 ms, after which the request goes out without the handler.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Listener } from '../events/observable';
import { LOGGER } from '../log/logger';
import { VWEH } from '../registries/widgetEventHandlers';
import { VWEC } from '../registries/widgetEvents';
import { ajax } from '../server/ajax';
import { answerNewest, idsOf, listAnswer, openStore, recordsOf, requests } from './fixtures';
import type { StoreConfig } from './storeConfig';

vi.mock('../server/ajax', () => ({ ajax: vi.fn() }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.mocked(ajax).mockClear();
});

afterEach(() => {
  vi.useRealTimers();
  // The registry outlives a test, and a handler left for 'W' would answer in the next one.
  VWEH.unregisterHandler('W', VWEC.BEFORE_DATA_LOAD);
  VWEH.unregisterHandler('W', VWEC.AFTER_DATA_LOAD);
});

type Answer = (answer?: unknown) => void;

/** Opens a widget whose business code runs this before each load. */
function openWidget(
  beforeLoad?: (answer: Answer, params: Record<string, unknown>) => void,
  config?: Partial<StoreConfig>,
) {
  if (beforeLoad) {
    // The fourth argument is the callback by which the handler answers, and `params` is the
    // store's own parameter object.
    const handler: Listener = (_id, params, _network, answer) => beforeLoad(answer, params);
    VWEH.registerHandler('W', VWEC.BEFORE_DATA_LOAD, handler);
  }
  const widget = openStore({ containerId: 'W', dataController: true, autoLoad: true, ...config });
  // The merged rows are read here, since `records` need not contain the local ones.
  return { ...widget, shown: () => idsOf(widget.store.consolidatedRecords) };
}

const server = (...ids: unknown[]) => answerNewest(listAnswer(recordsOf(...ids), 50));

describe('the wait for the widget', () => {
  test.each([
    { name: 'there is no handler', before: undefined, wait: 0 },
    { name: 'the handler answers at once', before: (answer: Answer) => answer(), wait: 0 },
    { name: 'the handler never answers', before: () => {}, wait: 100 },
    {
      name: 'the handler fails',
      before: () => {
        throw new Error('in business code');
      },
      wait: 100,
    },
  ])('takes $wait ms when $name', ({ before, wait }) => {
    const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
    openWidget(before);
    if (wait > 0) {
      // One millisecond before the end nothing may be sent, which pins the wait to exactly 100 ms.
      vi.advanceTimersByTime(wait - 1);
      expect(ajax).not.toHaveBeenCalled();
      vi.advanceTimersByTime(1);
    }
    expect(ajax).toHaveBeenCalledTimes(1);
    // An answer at once leaves no timer behind that could send the request a second time.
    vi.advanceTimersByTime(1000);
    expect(ajax).toHaveBeenCalledTimes(1);
    error.mockRestore();
  });

  test('parameters that the handler sets go with this request and all later ones', () => {
    // Unlike the listeners of "beforeload", the handler writes into the store's own parameters, so
    // its value stays for later loads.
    const { store } = openWidget((_answer, params) => {
      params.A ??= 1;
    });
    vi.advanceTimersByTime(100);
    expect(requests()[0]?.params).toMatchObject({ A: 1 });
    expect(store.getParams().A).toBe(1);
  });

  test.each([
    { name: 'a page of a list', config: { accumulate: false } },
    { name: 'a list on a single page', config: { accumulate: false, bufferSize: 50 } },
    { name: 'a list that grows', config: { accumulate: true } },
  ])('a late answer adds its records to $name, which is loaded again', ({ config }) => {
    // The handler only keeps the callback, so the first request leaves after 100 ms and each call
    // of `answerLate` comes too late for it.
    let answerLate: Answer = () => {};
    const takeCallback = (answer: Answer) => {
      answerLate = answer;
    };
    const { shown, store, load } = openWidget(takeCallback, config);
    vi.advanceTimersByTime(100);
    server(1, 2);
    const local = listAnswer(recordsOf(2, 3), 0, { dataMerge: true, uniqueColumn: 'ID' });
    answerLate(local);
    // The local record 2 is dropped because the server's rows already have that ID, and 3 follows
    // them.
    expect(shown()).toEqual([1, 2, 3]);
    answerLate(local);
    // Each late answer repeats the load at offset 0, not at 2. With a page size of 50, `holdsAll`
    // would even block the repeat, had `returnToPage` not restored `loadedOnce` too.
    expect(requests().map(({ params }) => params?.start)).toEqual([0, 0, 0]);
    const { length } = load.mock.calls;
    // The second request was replaced by the third, so its answer must not count, although no
    // reload took place.
    requests()[1]?.success?.(listAnswer(recordsOf('replaced'), 50));
    expect(load).toHaveBeenCalledTimes(length);
    server(1, 2);
    expect(shown()).toEqual([1, 2, 3]);
    expect(store.start).toBe(2);
  });

  test('an answer from before a reload is dropped, and so is the wait for it', () => {
    const answers: Answer[] = [];
    const { store, load } = openWidget((answer) => answers.push(answer));
    store.reload();
    // This callback belongs to the load before the reload, so its records are ignored.
    answers[0]?.(listAnswer(recordsOf('old')));
    expect(load).not.toHaveBeenCalled();
    // The timers of both loads run out here, but only the one begun by the reload may send a
    // request.
    vi.advanceTimersByTime(1000);
    expect(ajax).toHaveBeenCalledTimes(1);
    expect(load).not.toHaveBeenCalled();
  });
});

describe('local records', () => {
  const answering =
    (flags: object, ...ids: unknown[]) =>
    (answer: Answer) =>
      answer(listAnswer(recordsOf(...ids), 0, flags));

  test.each([
    { name: 'give way', flags: {}, merged: [2, 1] },
    { name: 'follow', flags: { dataMerge: true, uniqueColumn: 'ID' }, merged: [2, 1, 7, '', 0] },
    { name: 'all follow', flags: { dataMerge: true }, merged: [2, 1, '2', 7, '', 0] },
    { name: 'give way to a text', flags: { dataMerge: 'true' }, merged: [2, 1] },
  ])('are shown first, then $name ($flags)', ({ flags, merged }) => {
    const { load, shown } = openWidget(answering(flags, '2', 7, '', 0));
    expect(shown()).toEqual(['2', 7, '', 0]);
    // The last two arguments tell where the records came from: local first, then remote.
    expect(load.mock.lastCall?.slice(2)).toEqual(['', '', true, false]);
    server(2, 1);
    // IDs are compared as texts, so the local '2' gives way to the server's 2, while '' and 0 stay
    // distinct. Without a unique column nothing is compared and '2' stays. A `dataMerge` of 'true'
    // does not count, as only the boolean does.
    expect(shown()).toEqual(merged);
    expect(load.mock.lastCall?.slice(2)).toEqual(['', '', false, true]);
  });

  test.each([
    { name: 'local records', ids: [5, 6] },
    { name: 'an empty list', ids: [] },
  ])('a cancelled load shows $name and asks nothing', ({ ids }) => {
    // A cancelled load hands over even an empty list, because the view waits for a "load" and no
    // request will raise one.
    const { load, shown } = openWidget(answering({ cancelLoad: true }, ...ids));
    vi.advanceTimersByTime(1000);
    expect(ajax).not.toHaveBeenCalled();
    expect(load).toHaveBeenCalledTimes(1);
    expect(shown()).toEqual(ids);
  });

  test('are not shown again with the next page', () => {
    const { store, load, shown } = openWidget(
      answering({ dataMerge: true, uniqueColumn: 'ID', syncMode: false }, 9),
    );
    server(1, 2);
    store.loadPaginatedControllerData();
    server(3, 4);
    // One "load" is for the local record and one for each server page. The handler answers again
    // for the second page, but `paginationTriggered` keeps its record from being shown ahead of
    // that page.
    expect(load).toHaveBeenCalledTimes(3);
    expect(shown()).toEqual([1, 2, 3, 4, 9]);
    expect(requests().map(({ params, syncMode }) => [params?.start, syncMode])).toEqual([
      [0, false],
      [2, false],
    ]);
  });

  test('are numbered by their index among all rows, though the widget keeps its records', () => {
    // The handler gives the same object each time. The store must number copies, or marks from one
    // load would turn up in the next.
    const kept = listAnswer(recordsOf('x', 'y'), 0, { dataMerge: true });
    const answers: Answer[] = [];
    const { store } = openWidget((answer) => {
      answer(kept);
      answers.push(answer);
    });
    server(1, 2, 3);
    store.reload();
    server(1, 2, 3, 4, 5, 6);
    store.loadPaginatedControllerData();
    server(7, 8, 9, 10);
    // This answers the load that the reload began. Loading a further page does not cancel it, so
    // its records are added once more.
    answers[1]?.(kept);
    const rows = store.consolidatedRecords;
    expect(rows).toHaveLength(14);
    expect(rows.map(({ REC_CURR }) => REC_CURR)).toEqual([...rows.keys()]);
    // The 14 rows contain 'x' and 'y' twice, so each row needs a REC_ID of its own to be found by
    // it.
    expect(rows.map(({ REC_ID }) => store.getById(REC_ID ?? ''))).toEqual(rows);
  });

  test('count as rows, and are grouped with the others', () => {
    const { store } = openWidget(answering({ dataMerge: true }, 2, 3));
    server(1, 2);
    // The rows are 1, 2, 2, 3. Index 2, also as a text, is the local 2, and index 3 is the local
    // 3.
    expect(idsOf([store.getAt('2') ?? {}, store.getAt(3) ?? {}])).toEqual([2, 3]);
    const groups = store.getGroupedRecords('ID').map(({ key, values }) => [key, values.length]);
    expect(groups).toEqual([
      [1, 1],
      [2, 2],
      [3, 1],
    ]);
  });

  test('bring additional data, which the server’s answer takes on', () => {
    const local = listAnswer([], 0);
    local.response.value.ADDITIONAL_DATA = { note: 'local' };
    const { store } = openWidget((answer) => answer(local));
    server(1);
    expect(store.additionalData).toEqual({ UNIQUE_COLUMN: 'ID', note: 'local' });
  });

  test('are not written into the log', () => {
    const info = vi.spyOn(LOGGER, 'info').mockReturnValue();
    openWidget(answering({}, 1, 2, 3));
    // The log gets the number of records, not their contents.
    expect(info.mock.calls).toEqual([['localResponse', 3]]);
    info.mockRestore();
  });
});

test('the widget may rewrite the server’s answer before the store reads it', () => {
  // The handler changes the answer in place, and its return value is not used. A failing `expect`
  // in it would be caught and logged by the controller, but the list would then stay empty and the
  // last check would fail.
  VWEH.registerHandler('W', VWEC.AFTER_DATA_LOAD, (id, params, network, answer) => {
    expect([id, params, network]).toEqual(['W', { start: 0 }, 'ACTIVE']);
    answer.response.value.ALL_RECORDS = [{ ID: 'none', noData: true }];
  });
  const { shown } = openWidget();
  server();
  expect(shown()).toEqual(['none']);
});
