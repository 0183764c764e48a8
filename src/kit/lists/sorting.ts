import { isArray } from '#core/values/kinds';
import type { Column } from '#workspace/widgets/viewRecords';

export type SortDirection = 'ASC' | 'DESC';

/** Without a column to sort by, a list asks for "ALL". */
export interface SortOrder {
  colID: string;
  sortDir: SortDirection | '';
  /** The class that shows the direction beside the column's name. */
  sortClass: string;
}

export const unsortedClass = 'flaticon-up-down-arrow2';
export const sortClasses = [unsortedClass, 'flaticon-up-arrow', 'flaticon-down-arrow'];

export const sortClass = (direction: string): string =>
  direction === 'ASC' ? 'flaticon-up-arrow' : 'flaticon-down-arrow';

export const sortedBy = (colID: string, sortDir: SortDirection): SortOrder => ({
  colID,
  sortDir,
  sortClass: sortClass(sortDir),
});

export const unsorted: SortOrder = { colID: 'ALL', sortDir: '', sortClass: '' };

/** If several columns want to be sorted first, the last one counts. */
export function defaultSort(columns: Column[]): SortOrder {
  const column = columns.findLast(({ FLD_SORT_POSITION }) => FLD_SORT_POSITION === '1');
  if (!column) return unsorted;
  return sortedBy(column.FLD_COLUMN_ID, column.FLD_SORT_ORDER === 'ASC' ? 'ASC' : 'DESC');
}

export const oppositeDirection = (direction: string): SortDirection =>
  direction === 'ASC' ? 'DESC' : 'ASC';

/** Sorts the array itself, for lists that hold all of their records. */
export function sortInPlace<Row extends object>(
  records: Row[] | unknown,
  field: string,
  direction: string,
): Row[] {
  if (!isArray(records)) return [];
  const valueIn = (record: Row) => record[field as keyof Row];
  const sorted = (records as Row[]).sort((one, other) => {
    if (valueIn(one) < valueIn(other)) return -1;
    return valueIn(one) > valueIn(other) ? 1 : 0;
  });
  return direction === 'DESC' ? sorted.reverse() : sorted;
}
