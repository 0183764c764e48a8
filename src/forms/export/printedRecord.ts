import { shownDate } from '#core/dates/typedDates';
import { clone } from '#core/values/copy';
import { isArray, isEmpty } from '#core/values/kinds';
import { rowCountOf, type ScreenEntry, type ScreenRecord } from '../screenView/formScreenView';

/** Lists of files are joined to one list. Several other values are joined to one text. */
function joinRows(shown: unknown[]): unknown {
  if (shown.length === 0) return '--';
  if (shown.length === 1) return shown[0];
  const lists = shown.filter(isArray);
  if (lists.length > 0 && shown.every((value) => isArray(value) || isEmpty(value))) {
    return lists.flat();
  }
  // If the field of a row has never had a value, the list has a gap.
  return Array.from(shown, (value) => (isEmpty(value) ? '--' : String(value))).join(', ');
}

/**
 * Leaves out the rows in which the item is hidden. It counts as hidden only if that applies to all
 * of them.
 */
function leaveHiddenRows(entry: ScreenEntry, record: ScreenRecord, key: string): void {
  const { VISIBLE_IND, shownInRows, visibleInRows } = entry;
  if (!visibleInRows) return;
  const isVisible = Array.from(
    { length: rowCountOf(record, key) },
    (_, index) => visibleInRows[index] ?? VISIBLE_IND !== 'N',
  );
  entry.VISIBLE_IND = isVisible.includes(true) ? 'Y' : 'N';
  if (shownInRows) {
    entry.shownInRows = Array.from(shownInRows).filter((_, index) => isVisible[index]);
  }
}

/**
 * Returns a copy in the form that the server needs. A date field reports the stored text of its
 * day.
 */
export function printedRecord(record: ScreenRecord): ScreenRecord {
  const copy = clone(record);
  for (const [key, entry] of Object.entries(copy.SVC)) {
    if (!entry) continue;
    leaveHiddenRows(entry, record, key);
    const { itemType, screenViewData, shownInRows = [screenViewData] } = entry;
    const isDate = itemType === 'wux-datefield';
    entry.screenViewData = joinRows(isDate ? shownInRows.map(shownDate) : shownInRows);
    delete entry.shownInRows;
    delete entry.visibleInRows;
  }
  return copy;
}
