import type { Listener } from '#core/events/observable';
import type { RecordChange } from '#core/store/recordChanges';
import type { StoreRecord } from '#core/store/storeRecord';

/** Options of the code that changes the records of a view. */
interface ChangeOptions {
  callbackObject?: { SUCCESS?: (told: object) => void };
}

/**
 * Returns a listener for the changes of a store, after which the view draws all its records again. The store tells of
 * a change before it has the new list.
 */
export const drawChanges =
  (draw: (changes: RecordChange[]) => void): Listener =>
  (records: RecordChange[], _additionalData: unknown, options?: ChangeOptions) =>
    queueMicrotask(() => {
      draw(records);
      options?.callbackObject?.SUCCESS?.({ records, options });
    });

/**
 * Call this before all records are drawn again. Templates write a record's number into its row, and a tap looks for the
 * record at that index, which is another one once a record has left the list.
 */
export function numberByIndex(records: StoreRecord[]): void {
  for (const [index, record] of records.entries()) record.REC_CURR = index;
}
