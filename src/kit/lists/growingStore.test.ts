/*
 * Loads a list page by page against a mocked server while a handler removes records from the
 * answers. The next start must follow what the server sent, not what the handler left.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { ajax } from '#core/server/ajax';
import { listPaths } from '#core/store/listAnswer';
import { GrowingStore } from './growingStore';

vi.mock('#core/server/ajax', () => ({ ajax: vi.fn() }));

beforeEach(() => {
  vi.mocked(ajax).mockClear();
});
// Handlers are registered outside the store, so this one would otherwise outlast the test.
afterEach(() => VWEH.unregisterHandler('W', VWEC.AFTER_DATA_LOAD));

const total = 9;

/** Answers the newest request with three records, and returns the index of the first one. */
function answer(): number {
  const { params, success } = vi.mocked(ajax).mock.lastCall?.[0] ?? {};
  const start = Number(params?.start);
  const ALL_RECORDS = [0, 1, 2].map((index) => ({ ID: start + index }));
  success?.({ response: { value: { ALL_RECORDS, TOTAL_COUNT: total } } });
  return start;
}

// The handler empties the first page (0, 1, 2) and takes 4 out of the second. Counted by the
// records left, the second request would start at 0 again instead of 3, and the loop would not
// advance.
it('a list from which a script leaves out records goes on after the last one of the server', () => {
  const isWanted = (id: number) => id > 2 && id !== 4;
  VWEH.registerHandler('W', VWEC.AFTER_DATA_LOAD, (_id, _params, _network, { response }) => {
    const { value } = response;
    value.ALL_RECORDS = value.ALL_RECORDS.filter(({ ID }: { ID: number }) => isWanted(ID));
  });
  const store = new GrowingStore({
    params: {},
    reader: listPaths,
    scope: {},
    containerId: 'W',
    dataController: true,
    bufferSize: 3,
    autoLoad: true,
  });
  const starts = [answer()];
  while (!store.holdsAll()) {
    store.loadPaginatedControllerData();
    starts.push(answer());
  }
  expect(starts).toEqual([0, 3, 6]);
  expect(store.consolidatedRecords.map(({ ID }) => ID)).toEqual([3, 5, 6, 7, 8]);
});
