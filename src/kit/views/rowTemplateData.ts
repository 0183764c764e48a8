import { vq } from '#core/root';
import '#core/operations';
import { knownCurrency } from '#core/numbers/currencies';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { formatData } from '#device/display/formatData';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { isRightToLeft } from '../layouts/direction';
import { cellAddress } from '../lists/cells';
import { listColumns } from '../lists/columns';

interface RowColumns {
  /** A row shows these columns, whether or not a table would. */
  header: Column[];
  /** These columns are shown as tables in the details of a row. */
  extra: Column[];
  /** No user sees these columns, but the template may need their values. */
  hidden: Column[];
}

export function rowColumns(view: ViewMetadata): RowColumns {
  const columns = listColumns(new WidgetMetadata({ VIEW_MD: view }));
  const isHeader = ({ FLD_HIDDEN_IND }: Column) => (FLD_HIDDEN_IND || 'N') === 'N';
  const others = columns.filter((column) => !isHeader(column));
  return {
    header: columns.filter(isHeader),
    extra: others.filter(({ FLD_VISIBLE_IND }) => FLD_VISIBLE_IND === 'Y'),
    hidden: others.filter(
      ({ FLD_VISIBLE_IND, FLD_HIDDEN_IND }) => FLD_VISIBLE_IND === 'N' && FLD_HIDDEN_IND === 'Y',
    ),
  };
}

/** Keeps the characters of a text in order within a line that is written from right to left. */
const fromLeftToRight = (text: string): string => `\u2066${text}\u2069`;

/** Returns the text for a record's value. Only dates and amounts are formatted. */
export function rowValue(column: Column, record: StoreRecord): unknown {
  const { FLD_COLUMN_ID, FLD_DATA_TYPE = '', LINKED_SOURCE_CCY = '' } = column;
  const value = record[FLD_COLUMN_ID];
  const type = FLD_DATA_TYPE.toUpperCase();
  if (type === 'DATE') return formatData(type, value) || value;
  if (type !== 'AMOUNT' && type !== 'FLOAT') return value;
  if (isEmpty(value)) return vq.NULL_VAL_REPLACE;
  const currency = String(record[LINKED_SOURCE_CCY] ?? '').trim();
  if (!isRightToLeft() || !knownCurrency(currency)) {
    return formatData(type, value, { ...column, LINKED_SOURCE_CCY: currency });
  }
  // In this direction, a currency before the amount is on its right.
  const amount = formatData(type, value, { LINKED_SOURCE_CCY: currency });
  const isPrefix = column.FLD_APPEND_CURRENCY_MODE === 'PREFIX';
  return fromLeftToRight(isPrefix ? `${amount} ${currency}` : `${currency} ${amount}`);
}

const withValues = (columns: Column[], record: StoreRecord) =>
  columns.map((column) => ({ ...column, VALUE: rowValue(column, record) }));

/**
 * Returns the data for a row template that draws all records: a line for each, and each value by
 * itself.
 */
export function rowTemplateData(records: StoreRecord[], { header, extra, hidden }: RowColumns) {
  const dataArray = records.map((record, rowIndex) => {
    const [primary, secondary, ...remainingDataArray] = header.map((column) =>
      rowValue(column, record),
    );
    return {
      primary,
      secondary,
      remainingDataArray,
      remainColCount: remainingDataArray.length - 1,
      REC_CURR: record.REC_CURR ?? rowIndex,
      record,
      column: header[rowIndex],
      visibleCols: withValues(extra, record),
      allcolumn: header,
      allrecords: records,
      ...(hidden.length > 0 && { hiddenCols: withValues(hidden, record) }),
    };
  });
  const record = records.flatMap((one, rowIndex) =>
    header.map((column, colIndex) => ({
      COL_ID: column.FLD_COLUMN_ID,
      FLD_GROUPABLE_IND: column.FLD_GROUPABLE_IND,
      POSITION_FIXED: column.FLD_POSITION_FIXED_IND,
      VALUE: one[column.FLD_COLUMN_ID],
      VISIBLE_IND: column.FLD_VISIBLE_IND,
      colIndex,
      key: cellAddress(column.FLD_COLUMN_ID, rowIndex),
      rowIndex,
      totalRecords: records.length,
      DATA_TYPE: column.FLD_DATA_TYPE,
    })),
  );
  return { dataArray, record };
}
