import type { LocalDataParams } from '#core/store/consolidation';
import type { StoreRecord } from '#core/store/storeRecord';
import { encode } from '#core/values/encoding';
import { isArray, isEmpty } from '#core/values/kinds';

/** The store gives each record a number and an id of its own. */
function identityOf({ REC_CURR: _, REC_ID: __, ...fields }: StoreRecord, uniqueColumn: unknown) {
  const value = isEmpty(uniqueColumn) ? undefined : fields[String(uniqueColumn)];
  return isEmpty(value) ? encode(fields) : value;
}

/**
 * Returns the records that follow those on the screen. If others have added records meanwhile, the
 * server may send the last ones again, up to the given number.
 */
export function withoutRepeated(
  next: StoreRecord[],
  shown: StoreRecord[],
  { most, uniqueColumn }: { most: number; uniqueColumn: unknown },
): StoreRecord[] {
  for (let count = Math.min(most, next.length, shown.length); count > 0; count--) {
    const isRepeated = shown
      .slice(-count)
      .every(
        (record, index) =>
          identityOf(record, uniqueColumn) === identityOf(next[index] as StoreRecord, uniqueColumn),
      );
    if (isRepeated) return next.slice(count);
  }
  return next;
}

/**
 * Business code may merge the same records into each page. Returns the records of a page without those of them that are
 * on the screen. The others are copies, since the store numbers the given ones anew with each page.
 */
export function withoutMerged(
  next: StoreRecord[],
  shown: StoreRecord[],
  { dataMerge, localData, localDataUniqueColumn }: LocalDataParams = {},
): StoreRecord[] {
  if (!dataMerge || !isArray(localData)) return next;
  const identify = (record: StoreRecord) => identityOf(record, localDataUniqueColumn);
  const onScreen = new Set(shown.map(identify));
  const repeated = new Set(localData.map(identify).filter((identity) => onScreen.has(identity)));
  return next.filter((record) => !repeated.has(identify(record))).map((record) => ({ ...record }));
}
