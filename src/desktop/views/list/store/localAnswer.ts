import type { ListValue } from '#core/store/listAnswer';
import { isEmpty } from '#core/values/kinds';
import type { ReadRecords } from '../../../toolkit/data/reader';

/** Business code may hand over records of its own before a list asks the server. */
export interface LocalAnswer {
  response?: {
    value?: ListValue;
    /** The records are the whole answer, and the server isn't asked. */
    cancelLoad?: boolean;
    /** The records join those of the server. */
    dataMerge?: boolean;
    /** The page is covered until they have. */
    syncMode?: boolean;
    /** Names a field. Of several records with the same value, the first one stays. */
    uniqueColumn?: string;
  };
}

/** These records wait for those of the server. */
export interface MergeSet {
  records: unknown[];
  uniqueColumn?: string;
  syncMode?: boolean;
  WIDGET_ID?: unknown;
}

const fieldOf = (record: unknown, field = ''): unknown =>
  (record as Record<string, unknown> | undefined)?.[field];

/** Adds the waiting records to those of the server. Some may be in the list already. */
export function mergeRecords(
  read: ReadRecords,
  { records, uniqueColumn }: MergeSet,
  held: unknown[],
): ReadRecords {
  const seen = new Set(held.map((record) => fieldOf(record, uniqueColumn)));
  const merged = [...read.records, ...records].filter((record) => {
    const value = fieldOf(record, uniqueColumn);
    // Records that have no value there can't be told apart, so all of them stay.
    if (isEmpty(value)) return true;
    const isNew = !seen.has(value);
    seen.add(value);
    return isNew;
  });
  return { ...read, records: merged };
}
