import { vi } from 'vitest';
import type { RequestConfig } from '../server/ajax';
import { ajax } from '../server/ajax';
import { Store } from './store';
import type { StoreConfig } from './storeConfig';
import type { StoreRecord } from './storeRecord';

/** Returns the server's answer to a list request, or a widget's own with these flags. */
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

/** A store with a view that listens. Tests that use it put a fake in the place of `ajax`. */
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
