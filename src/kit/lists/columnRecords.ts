import { bundleText } from '#core/texts/bundleText';
import { isEmpty } from '#core/values/kinds';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { listColumns } from './columns';

/** A column as lists that fold their columns read it, and business code too. */
export interface ColumnRecord
  extends Pick<Column, 'FLD_APPEND_CURRENCY_MODE' | 'LINKED_SOURCE_CCY'> {
  COL_ID: string;
  POSITION?: string;
  /** With "Y", only the details of a row show the column. */
  HIDDEN_IND: string;
  /** With any value but "Y", the column is left out. */
  VISIBLE_IND?: string;
  /** Holds the title. */
  LIST_DATA: string;
  DATA_TYPE?: string;
}

/** Without a text, the column's title is its key. */
export function columnTitle({ FLD_BUNDLE_KEY }: ViewMetadata, column: Column): string {
  const key = column.FLD_COLUMN_DISPLAY_NAME_KEY ?? column.FLD_COLUMN_ID;
  const textOf = (name: string) => bundleText(FLD_BUNDLE_KEY, name);
  return textOf(`LBL_${key}`) || textOf(key) || key;
}

export const columnRecords = (view: ViewMetadata): ColumnRecord[] =>
  listColumns(new WidgetMetadata({ VIEW_MD: view })).map((column) => ({
    COL_ID: column.FLD_COLUMN_ID,
    POSITION: column.FLD_POSITION,
    HIDDEN_IND: column.FLD_HIDDEN_IND || 'N',
    LIST_DATA: columnTitle(view, column),
    DATA_TYPE: column.FLD_DATA_TYPE,
    VISIBLE_IND: column.FLD_VISIBLE_IND,
    FLD_APPEND_CURRENCY_MODE: column.FLD_APPEND_CURRENCY_MODE,
    LINKED_SOURCE_CCY: column.LINKED_SOURCE_CCY,
  }));

/**
 * Returns the order in which the server should send the records. A view may leave that to the
 * server.
 */
export function requestedOrder({ FLD_COLUMN_LIST }: ViewMetadata): { sort?: string; dir?: string } {
  const first = (FLD_COLUMN_LIST || []).find((column) => column.FLD_SORT_POSITION === '1');
  if (!first) return {};
  const { FLD_COLUMN_ID: sort, FLD_SORT_ORDER: dir } = first;
  return isEmpty(dir) ? { sort } : { sort, dir };
}
