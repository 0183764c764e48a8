import type { RequestParams } from '#core/server/requestConfig';
import type { Emitter } from '../../../toolkit/base/emitter';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { Menu } from '../../../toolkit/menu/menu';

/** A condition on one column, as requests and saved views have it. A column may have several. */
export interface FilterRow {
  FLD_COLUMN_ID: string;
  FLD_FILTER_TYPE: string;
  /** The text or the number of periods, then the first date and the second. */
  FLD_FILTER_VALUES: unknown[];
}

/** The filter of one column, with the menu in which the user sets it. Each change raises "update". */
export interface GridColumnFilter extends Emitter {
  dataIndex: string;
  type: string;
  active: boolean;
  disabled?: boolean;
  menu: Menu;
  /** Returns the conditions that the menu shows. Without a value there are none. */
  getRows(): FilterRow[];
  /** Shows conditions in the menu without an event. */
  showRows(rows: FilterRow[]): void;
  setActive(isActive: boolean, isQuiet?: boolean): void;
}

/** The plug-in for the filters of a grid's columns. The grid has it as `gridFilter` and as `filters`. */
export interface GridFilterPlugin {
  /** The conditions that apply now, in the order in which they were set. */
  gridViewFilters: FilterRow[];
  /** Makes the filters of further columns. */
  addFilters(columns: ColumnModel): void;
  getFilter(dataIndex: string): GridColumnFilter | undefined;
  /** Marks the headers of the filtered columns. */
  updateColumnHeadings(): void;
  /** Removes the user's filters from the fields of a store. */
  deleteOldFilters(fields: RequestParams): void;
  /** Stores the filters that the header of the widget has set. Without any, it drops them. */
  permanentState(fields?: RequestParams): void;
  clearFilters(): void;
  clearFilterValues(): void;
}
