import type { Component } from '../base/component';
import type { Emitter } from '../base/emitter';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { PanelSettings } from '../panel/panelTypes';
import type { ColumnEntry } from './column';
import type { ColumnModel } from './columnModel';

/**
 * Holds the selected records, so a selection survives sorting and loading. Rows count from 0 among the rows of
 * the store. While it is locked, nothing changes.
 *
 * Events: "beforerowselect" (model, row, keep, record), which can refuse; "rowselect" and "rowdeselect" (model,
 * row, record); "selectionchange" (model).
 */
export interface GridSelection extends Emitter {
  /** Lets the user select one row at most. */
  singleSelect?: boolean;
  /** Begins to listen to the grid, which calls it once. */
  initEvents(grid: Grid): void;
  /** Without `keep` the other rows are dropped. */
  selectRow(row: number, keep?: boolean): void;
  deselectRow(row: number): void;
  /** Selects the rows from one to another, both included, in this order. */
  selectRange(start: number, end: number, keep?: boolean): void;
  /** Records that the store doesn't hold are skipped. */
  selectRecords(records: Row[], keep?: boolean): void;
  selectFirstRow(): void;
  /** Selects all rows that the store holds. */
  selectAll(): void;
  /** A fast one raises no events and leaves the page as it is. */
  clearSelections(isFast?: boolean): void;
  /** Returns the rows in the order of selection. */
  getSelections(): Row[];
  getSelected(): Row | undefined;
  /** Returns -1 when no row is selected. */
  getSelectedIndex(): number;
  getCount(): number;
  isSelected(row: number | Row): boolean;
  lock(): void;
  unlock(): void;
  isLocked(): boolean;
}

/** What `getRowClass` may say about a row. */
export interface RowLook {
  /** Counts the columns that the row spans. */
  cols: number;
  /** Is shown below the cells, when the view has `enableRowBody`. A text is written as text. */
  body?: Node | string;
}

export interface GridViewSettings {
  /** Stands in place of the rows when there are none. */
  emptyText?: string;
  /** Gives each row a place below its cells. */
  enableRowBody?: boolean;
  headersOff?: boolean;
  /** Returns more classes for a row. */
  getRowClass?(record: Row, row: number, look: RowLook, store: Store): string;
}

export interface ScrollState {
  left: number;
  top: number;
}

/**
 * Draws the rows and cells. One that isn't on show has no element.
 *
 * Events: "beforerefresh" and "refresh" (view); "rowupdated" and "rowremoved" (view, row, record);
 * "rowsinserted" (view, first row, last row).
 */
export interface GridView extends Emitter, GridViewSettings {
  /** A narrow grid shows each record in one column. */
  isResponsiveGrid?: boolean;
  /** Draws headers and rows anew. */
  refresh(): void;
  /** Draws one row anew. What is open below its cells stays. */
  refreshRow(row: number | Row): void;
  /** Shares out the width. */
  layout(): void;
  /** Shows a text in place of the rows, if there are none. */
  showEmptyText(text?: string): void;
  getRow(row: number): HTMLElement | undefined;
  getCell(row: number, column: number): HTMLElement | undefined;
  getHeaderCell(column: number): HTMLElement | undefined;
  /** These two find what holds an element. Outside of the rows they answer false. */
  rowOf(element: Element): number | false;
  columnOf(element: Element): number | false;
  focusRow(row: number): void;
  focusCell(row: number, column: number): void;
  ensureVisible(row: number, column?: number): void;
  getScrollState(): ScrollState;
  restoreScroll(state: ScrollState): void;
  scrollToTop(): void;
}

export interface GridSettings extends PanelSettings {
  store?: Store;
  /** Holds the columns. A list of them becomes a model. */
  cm?: ColumnModel | ColumnEntry[];
  selectionModel?: GridSelection;
  /** A view of a class of its own, else the settings of the usual one. */
  view?: GridView;
  viewSettings?: GridViewSettings;
  /** Covers the grid while its store loads. */
  loadMask?: boolean;
  /** Is the id of the column that takes the spare width, between these two widths. */
  fillColumn?: string;
  fillMin?: number;
  fillMax?: number;
  /** Shares out the whole width among the columns. */
  fitsColumns?: boolean;
  /** These are on unless they are set to false. */
  hasHeaderMenu?: boolean;
  movesColumns?: boolean;
  showsHeaders?: boolean;
  highlightsRows?: boolean;
  /** The header menu can lock columns at the start. */
  locksColumns?: boolean;
  striped?: boolean;
  hasColumnLines?: boolean;
}

/**
 * What others may do with any grid.
 *
 * Events of rows: "rowmousedown", "rowclick", "rowdblclick" and "rowcontextmenu" (grid, row, event). The same
 * four with "cell" (grid, row, column, event). Of headers: "headerclick" (grid, column, event). "keydown" and
 * "contextmenu" (event).
 *
 * Others: "viewready" (grid), once, before "afterrender"; "bodyscroll" (left, top); "columnresize" (column,
 * width); "columnmove" (old, new); "sortchange" (grid, sort); "reconfigure" (grid, store, model).
 */
export interface Grid extends Component {
  /** "ROW_SINGLE" lets the user select one row, and an empty text none. */
  selectionType?: string;
  getStore(): Store;
  getColumnModel(): ColumnModel;
  getView(): GridView;
  getSelectionModel(): GridSelection;
  /** Shows another store with other columns. */
  reconfigure(store: Store, cm: ColumnModel): void;
}
