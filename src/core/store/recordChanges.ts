import { apply } from '../values/copy';
import { KeyedRecords } from './keyedRecords';
import type { StoreRecord } from './storeRecord';

/** Describes what happened to one record; views redraw only the rows that such entries name. */
export interface RecordChange {
  operation: 'ADD' | 'UPDATE' | 'DELETE' | 'REPLACE';
  oldRecord: StoreRecord;
  newRecord: StoreRecord;
  updatedRecord?: StoreRecord;
}

/** Carries one given record into the records held. No entry: nothing was to be done. */
export type ChangeRecord = (held: KeyedRecords, given: StoreRecord) => RecordChange[];

export const addRecord: ChangeRecord = (held, given) => {
  if (held.find(given)) return [];
  held.put(given);
  return [{ operation: 'ADD', oldRecord: {}, newRecord: given }];
};

/**
 * The record held keeps its identity, since other lists and the selection share it, and its marks: a
 * record from an earlier load has those of a row that may show another record now.
 */
export const updateRecord: ChangeRecord = (held, given) => {
  const record = held.find(given);
  if (!record) return [];
  const oldRecord = { ...record };
  const { REC_CURR, REC_ID } = record;
  apply(record, { ...given, REC_CURR, REC_ID });
  return [{ operation: 'UPDATE', oldRecord, newRecord: record, updatedRecord: given }];
};

/** The given record takes the place of the one held. */
export const putRecord: ChangeRecord = (held, given) => {
  const operation = held.find(given) ? 'UPDATE' : 'ADD';
  held.put(given);
  return [{ operation, oldRecord: {}, newRecord: given }];
};

export const removeRecord: ChangeRecord = (held, given) => {
  const record = held.find(given);
  if (!record) return [];
  held.remove(record);
  return [{ operation: 'DELETE', oldRecord: { ...record }, newRecord: {} }];
};

export const replacements = (given: StoreRecord[]): RecordChange[] =>
  given.map((newRecord) => ({ operation: 'REPLACE', oldRecord: {}, newRecord }));

export const addedRecords = (changes: RecordChange[]): StoreRecord[] =>
  changes.filter(({ operation }) => operation === 'ADD').map(({ newRecord }) => newRecord);

/** Carries all given records into a list; the list comes back in the order of its keys. */
export function changeRecords(
  change: ChangeRecord,
  list: StoreRecord[],
  column: string | undefined,
  given: StoreRecord[],
): { records: StoreRecord[]; changes: RecordChange[] } {
  const held = new KeyedRecords(list, column);
  const changes = given.flatMap((record) => change(held, record));
  return { records: held.toList(), changes };
}
