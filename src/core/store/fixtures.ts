import { vi } from 'vitest';
import type { RequestConfig } from '../server/ajax';
import { ajax } from '../server/ajax';
import { Store } from './store';
import type { StoreConfig } from './storeConfig';
import type { StoreRecord } from './storeRecord';

/** Returns the server's answer to a list request. With flags, it is a widget's own answer. */
export const listAnswer = (records: unknown, total?: unknown, flags?: object) => ({
  response: {
    value: {
      ALL_RECORDS: records,
      TOTAL_COUNT: total,
      ADDITIONAL_DATA: { UNIQUE_COLUMN: 'ID' } as Record<string, unknown>,
    },
    ...flags,
  },
});

export const recordsOf = (...ids: unknown[]): StoreRecord[] => ids.map((ID) => ({ ID }));

export const idsOf = (records: StoreRecord[]) => records.map(({ ID }) => ID);

/** Creates a store with a view that listens. Tests that use it replace `ajax` with a fake. */
export function openStore(config: Partial<StoreConfig> = {}) {
  const load = vi.fn();
  const postupdate = vi.fn();
  const renderer = { records: [] as StoreRecord[], eventHandler: { updateData: vi.fn() } };
  const store = new Store({
    params: {},
    reader: {
      root: 'response.value.ALL_RECORDS',
      totalProperty: 'response.value.TOTAL_COUNT',
      additionalData: 'response.value.ADDITIONAL_DATA',
      idProperty: 'response.value.ADDITIONAL_DATA.UNIQUE_COLUMN',
    },
    scope: { renderer },
    ...config,
    listeners: { load, postupdate, ...config.listeners },
  });
  return { store, load, postupdate, renderer };
}

export const requests = (): RequestConfig[] =>
  vi.mocked(ajax).mock.calls.map(([request]) => request);

export const answerNewest = (answer: unknown): void => requests().at(-1)?.success?.(answer);
