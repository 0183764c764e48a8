import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { cellAddress, cellValue, plainCell } from './cells';
import type { HeaderEntry } from './headers';

/** A value of a record as the templates of table lists read it. */
export interface CellEntry {
  /** The cell's address: column and record. */
  key: string;
  /** Holds the heading of the column. */
  colKey: string;
  rowIndex: unknown;
  rowValue: unknown;
  cssClass: string;
  [field: string]: unknown;
}

interface RowSource {
  columns: HeaderEntry[];
  /** The columns whose values identify a record. */
  primaryKey: string[];
  uniqueKeyOf(record: StoreRecord): unknown;
  /** Decides how the column "CONTEXT" offers the menu of a record, if the view has that column. */
  contextType?: string;
  /** Row templates format the values themselves. */
  isRaw?: boolean;
}

export const primaryKeyOf = (record: StoreRecord, columns: string[]): string =>
  columns
    .filter((column) => !isEmpty(record[column]))
    .map((column) => record[column])
    .join('|');

/** Returns one list of cells for each record. */
export function tableRows(records: StoreRecord[], source: RowSource): CellEntry[][] {
  const { columns, primaryKey, uniqueKeyOf, contextType, isRaw } = source;
  return records.map((record) => {
    const { REC_CURR: rowIndex, HIGHTLIGHT } = record;
    const shared = {
      rowIndex,
      uniqueRecKey: uniqueKeyOf(record),
      primaryKey: primaryKeyOf(record, primaryKey),
    };
    return columns.map((column) => {
      const { COL_ID, LIST_DATA: colKey, DATA_TYPE, FLD_COL_TEMPLATE } = column;
      const isContext = COL_ID === 'CONTEXT' && Boolean(contextType);
      const value = record[COL_ID];
      const isAsGiven = isRaw || FLD_COL_TEMPLATE;
      const shown = isAsGiven ? value : cellValue(DATA_TYPE, value, column, record);
      const rowValue = isContext ? 'CONTEXT-ICON' : shown;
      return {
        ...shared,
        key: cellAddress(COL_ID, rowIndex),
        DATA_ID: COL_ID,
        RECORD_ID: COL_ID,
        colKey,
        rowValue,
        title: isRaw ? '' : plainCell(rowValue),
        cssClass: HIGHTLIGHT ? `${column.cssClass} ${HIGHTLIGHT}` : String(column.cssClass),
        HIDDEN: column.HIDDEN,
        POSITION_FIXED: column.FLD_POSITION_FIXED,
        FLD_GROUPABLE_IND: column.FLD_GROUPABLE_IND,
        ...(isContext && { enableContext: contextType }),
        ...(FLD_COL_TEMPLATE ? { FLD_COL_TEMPLATE } : undefined),
      };
    });
  });
}
