/*
 * Maps the operation that a caller names to a method of the store, and reports an unknown name to
 * the log and to the caller's callback.
 */
import { LOGGER } from '#core/log/logger';
import { isFunction } from '#core/values/kinds';
import type { StoreChange } from '#workspace/widgets/widgetManager';

const operations = {
  ADD: 'addData',
  UPDATE: 'updateData',
  MERGE: 'mergeData',
  DELETE: 'removeData',
  REPLACE: 'replaceData',
} as const;

type StoreOperation = (typeof operations)[keyof typeof operations];

/** The records of a list. */
export type ChangedStore = Record<StoreOperation, (records: object[], options: object) => void>;

/** Calls the caller's `failure` when there is no such operation. */
export function changeStore(
  store: ChangedStore,
  records: object[],
  options: StoreChange,
  scope: object,
): void {
  // An empty string counts as missing and ends as MERGE, while ' delete ' becomes DELETE below and
  // calls `removeData`.
  const wanted = options.operation || options.OPERATION || 'MERGE';
  const name = wanted.trim().toUpperCase();
  if (Object.hasOwn(operations, name)) {
    store[operations[name as keyof typeof operations]](records, options);
    return;
  }
  const reason =
    'Either operation is not specified or the API is not yet implemented for operation type:';
  LOGGER.error(`${reason} ${wanted}`);
  const { FAILURE } = options.callbackObject ?? {};
  if (isFunction(FAILURE)) {
    // The callback runs with `scope` as `this` and gets the name as the caller wrote it, not the
    // trimmed one.
    FAILURE.call(scope, { records, options, errorMsg: `${reason}${wanted}` } as never);
  }
}
