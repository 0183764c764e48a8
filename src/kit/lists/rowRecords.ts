import { isArray, isEmpty } from '#core/values/kinds';

type Fields = Record<string, unknown>;

/**
 * The rows as a list prepares them for its own templates. Table lists name some members
 * differently.
 */
export interface BodyData {
  rows?: Row[] | '';
  LIST_DATA?: Row[] | '';
  additionalData?: Fields | '';
}

type Row = Fields[] | { rowData?: Fields[] };

/** One value of a record, as the row templates of the marketplace read it. */
export interface Cell extends Fields {
  COL_ID?: unknown;
  VALUE?: unknown;
  rowIndex: unknown;
}

const cellsOf = (row: Row): Fields[] => (isArray(row) ? (row as Fields[]) : (row.rowData ?? []));

/** Returns the cells of each record, in the order of the columns. */
export function rowRecords({ rows, LIST_DATA }: BodyData): Cell[][] {
  const given = rows || LIST_DATA || [];
  return given.map((row, rowPosition) =>
    cellsOf(row).map((cell, colIndex) => ({
      COL_ID: cell.colKey || cell.COL_ID,
      cssClass: cell.cssClass,
      key: cell.key || cell.COL_INDEX,
      VALUE: cell.rowValue ?? cell.VALUE,
      VISIBLE_IND: cell.VISIBLE_IND,
      fromNow: cell.fromNow || '',
      fullDate: cell.fullDate || '',
      validDate: cell.validDate || false,
      // After sorting, the first record may be anywhere in the list.
      rowIndex: cell.rowIndex ?? rowPosition,
      colIndex,
      POSITION_FIXED: cell.POSITION_FIXED,
      FLD_GROUPABLE_IND: cell.FLD_GROUPABLE_IND,
      totalRecords: given.length,
    })),
  );
}

/**
 * Returns what a row template sees besides its record. If the number of records is missing, the
 * template gets one that no index equals.
 */
export function rowSurroundings({ additionalData }: BodyData) {
  const additionalConfig = isEmpty(additionalData) ? {} : additionalData;
  return { additionalConfig, totalRecords: additionalConfig.TOTAL_NUM_RECORDS ?? {} };
}
