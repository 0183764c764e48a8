import { apply } from '../values/copy';
import { KeyedRecords } from './keyedRecords';
import type { StoreRecord } from './storeRecord';

/** Describes the change of one record. Views redraw only the rows of such records. */
export interface RecordChange {
  operation: 'ADD' | 'UPDATE' | 'DELETE' | 'REPLACE';
  oldRecord: StoreRecord;
  newRecord: StoreRecord;
  updatedRecord?: StoreRecord;
}

/**
 * Applies a given record to the stored ones. Without an entry in the result, nothing has changed.
 */
export type ChangeRecord = (held: KeyedRecords, given: StoreRecord) => RecordChange[];

export const addRecord: ChangeRecord = (held, given) => {
  if (held.find(given)) return [];
  held.put(given);
  return [{ operation: 'ADD', oldRecord: {}, newRecord: given }];
};

/**
 * Updates the stored record itself, because other lists and the selection share it. Its marks stay
 * too: those of a given record from an earlier load may belong to another row by now.
 */
export const updateRecord: ChangeRecord = (held, given) => {
  const record = held.find(given);
  if (!record) return [];
  const oldRecord = { ...record };
  const { REC_CURR, REC_ID } = record;
  apply(record, { ...given, REC_CURR, REC_ID });
  return [{ operation: 'UPDATE', oldRecord, newRecord: record, updatedRecord: given }];
};

/** Updates the stored record, or adds the given one. */
export const mergeRecord: ChangeRecord = (held, given) => {
  if (held.find(given)) return updateRecord(held, given);
  return addRecord(held, given).map((change) => ({ ...change, updatedRecord: given }));
};

/** Replaces the stored record with the given one. */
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

/** Applies all given records to a list. The result is sorted by its keys. */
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
