import type { StoreRecord } from '#core/store/storeRecord';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';

/** The store gives each record a number and an id of its own. */
function identityOf({ REC_CURR: _, REC_ID: __, ...fields }: StoreRecord, uniqueColumn: unknown) {
  return isEmpty(uniqueColumn) ? encode(fields) : fields[String(uniqueColumn)];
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
