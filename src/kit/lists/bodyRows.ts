import { readDate } from '#core/dates/dateText';
import type { StoreRecord } from '#core/store/storeRecord';
import { preferences } from '#metadata/preferences/preferences';
import { offsetMinutes } from '#metadata/timeZones/offsets';
import { distanceFromNow } from '../views/ages';
import { cellAddress, cellValue } from './cells';
import type { PagingColumn } from './pagingColumns';

/** A value of a record as the templates of paging lists read it. */
interface BodyCell {
  COL_ID: string;
  /** The cell's address: column and record. */
  COL_INDEX: string;
  DATA_COL_INDEX: number;
  VALUE: unknown;
  cssClass: unknown;
  [field: string]: unknown;
}

export interface BodyRow {
  ROW_INDEX: unknown;
  /** Replaces the cells with the buttons of the row. */
  COL_ID: string;
  rowExpand: string;
  rowData: BodyCell[];
}

interface BodySource {
  columns: PagingColumn[];
  /** The class of the cell that opens the row's details. */
  rowExpand: string;
  /** Decides how the column "CONTEXT" offers the menu of a record, if the view has that column. */
  contextType: string;
  /** Row templates format the values themselves. */
  isRaw: boolean;
}

/** The server writes the time on its own clock, which counts as the phone's unless the server names its offset. */
function momentOf(written: Date): number {
  const offset = preferences.getServerTimeZoneOffset();
  const ahead = offset ? offsetMinutes(offset) + written.getTimezoneOffset() : 0;
  return written.getTime() - ahead * 60_000;
}

/** Returns how long ago the date was, for rows that show it in words. */
function dateDetails(value: unknown): object {
  const [date = '', time = '00:00:00'] = String(value ?? '').split(' ');
  const read = readDate(`${date} ${time}`, 'd/m/Y H:i:s');
  if (!read) return { validDate: false };
  return { validDate: true, fullDate: String(value), fromNow: distanceFromNow(momentOf(read)) };
}

export function bodyRows(records: StoreRecord[], source: BodySource): BodyRow[] {
  const { columns, rowExpand, contextType, isRaw } = source;
  const cellOf = (record: StoreRecord, column: PagingColumn): BodyCell => {
    const { COL_ID, TH_INDEX, DATA_TYPE, cssClass, FLD_POSITION_FIXED } = column;
    const value = record[COL_ID];
    const isAsGiven = isRaw || column.FLD_COL_TEMPLATE;
    return {
      COL_ID,
      COL_INDEX: cellAddress(COL_ID, record.REC_CURR),
      DATA_COL_INDEX: TH_INDEX,
      VALUE: isAsGiven ? value : cellValue(DATA_TYPE, value, column, record),
      cssClass,
      POSITION_FIXED: FLD_POSITION_FIXED === 'Y',
      enableContext: COL_ID === 'CONTEXT' ? contextType : '',
      ...(isRaw && {
        rowIndex: record.REC_CURR,
        VISIBLE_IND: column.VISIBLE_IND,
        FLD_GROUPABLE_IND: column.FLD_GROUPABLE_IND,
        ...(DATA_TYPE === 'date' && dateDetails(value)),
      }),
    };
  };
  return records.map((record) => ({
    ROW_INDEX: record.REC_CURR,
    COL_ID: 'ROWACTION',
    rowExpand,
    rowData: columns.map((column) => cellOf(record, column)),
  }));
}
