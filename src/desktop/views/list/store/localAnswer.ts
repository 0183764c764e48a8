import type { ListValue } from '#core/store/listAnswer';
import { isEmpty } from '#core/values/kinds';
import type { ReadRecords } from '../../../toolkit/data/reader';

/** Records with which business code answers a load before the server is asked. */
export interface LocalAnswer {
  response?: {
    value?: ListValue;
    /** True if the records are the whole answer, so that no request is sent. */
    cancelLoad?: boolean;
    /** True if the records are added to those of the server. */
    dataMerge?: boolean;
    /** If true, the page is covered until they have been added. */
    syncMode?: boolean;
    /** The name of a field. Of several records with the same value, only the first one is kept. */
    uniqueColumn?: string;
  };
}

/** Records of business code that wait for those of the server. */
export interface MergeSet {
  records: unknown[];
  uniqueColumn?: string;
  syncMode?: boolean;
  WIDGET_ID?: unknown;
}

const fieldOf = (record: unknown, field = ''): unknown =>
  (record as Record<string, unknown> | undefined)?.[field];

/** Adds the waiting records to those of the server. Some may already be in the list. */
export function mergeRecords(
  read: ReadRecords,
  { records, uniqueColumn }: MergeSet,
  held: unknown[],
): ReadRecords {
  const seen = new Set(held.map((record) => fieldOf(record, uniqueColumn)));
  const merged = [...read.records, ...records].filter((record) => {
    const value = fieldOf(record, uniqueColumn);
    // Records without a value can't be told apart, so all of them are kept.
    if (isEmpty(value)) return true;
    const isNew = !seen.has(value);
    seen.add(value);
    return isNew;
  });
  return { ...read, records: merged };
}
