import type { RequestParams } from '#core/server/requestConfig';
import type { Emitter } from '../../../toolkit/base/emitter';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { Menu } from '../../../toolkit/menu/menu';

/** A condition on one column, as requests carry it and saved views keep it. A column may have several. */
export interface FilterRow {
  FLD_COLUMN_ID: string;
  FLD_FILTER_TYPE: string;
  /** Holds the text or the count of periods, then the first date and the second. */
  FLD_FILTER_VALUES: unknown[];
}

/** Is the filter of one column, with the menu in which the user sets it. Each change raises "update". */
export interface GridColumnFilter extends Emitter {
  dataIndex: string;
  type: string;
  active: boolean;
  disabled?: boolean;
  menu: Menu;
  /** Returns what the menu says now. Without a value there are no rows. */
  getRows(): FilterRow[];
  /** Puts rows from elsewhere into the menu, and tells nobody. */
  showRows(rows: FilterRow[]): void;
  setActive(isActive: boolean, isQuiet?: boolean): void;
}

/** Looks after the filters of a grid's columns. The grid has it as `gridFilter` and as `filters`. */
export interface GridFilterPlugin {
  /** Holds the rows in force, in the order in which they were set. */
  gridViewFilters: FilterRow[];
  /** Makes the filters of further columns. */
  addFilters(columns: ColumnModel): void;
  getFilter(dataIndex: string): GridColumnFilter | undefined;
  /** Marks the headers of the filtered columns. */
  updateColumnHeadings(): void;
  /** Removes the numbered filters of the user from the fields of a store. */
  deleteOldFilters(fields: RequestParams): void;
  /** Takes the fields that the header of the widget has set. Without any, it forgets them. */
  permanentState(fields?: RequestParams): void;
  clearFilters(): void;
  clearFilterValues(): void;
}
