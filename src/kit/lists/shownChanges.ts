import type { Listener } from '#core/events/observable';
import type { RecordChange } from '#core/store/recordChanges';

/** Options of the code that changes the records of a view. */
interface ChangeOptions {
  callbackObject?: { SUCCESS?: (told: object) => void };
}

/**
 * Returns a listener for the changes of a store, after which the view draws all its records again. The store tells of
 * a change before it has the new list.
 */
export const drawChanges =
  (draw: () => void): Listener =>
  (records: RecordChange[], _additionalData: unknown, options?: ChangeOptions) =>
    queueMicrotask(() => {
      draw();
      options?.callbackObject?.SUCCESS?.({ records, options });
    });
