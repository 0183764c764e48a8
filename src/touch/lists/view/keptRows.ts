import type { RecordChange } from '#core/store/recordChanges';
import type { ListTable } from './listTable';
import { keepTypedValues } from './typedValues';

/**
 * Returns a function that gives each record the open details and the typed values of its earlier row. Call it after the
 * rows have been drawn again.
 */
export function keepRows(list: ListTable, changes?: RecordChange[]): () => void {
  const { table, listTable, listData } = list;
  const open = new Set(table.openRows.map((row) => listData[Number(row.dataset.rowIndex)]));
  const restoreValues = keepTypedValues(listTable, listData, changes);
  return () => {
    // A field in closed details can't take the focus.
    for (const [index, record] of list.listData.entries()) {
      const row = table.rowAt(index);
      if (row && open.has(record)) table.toggle(row, true);
    }
    restoreValues(list.listData);
  };
}
