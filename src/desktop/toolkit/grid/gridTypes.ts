import type { Component } from '../base/component';
import type { Emitter } from '../base/emitter';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { Field } from '../fields/field';
import type { PanelSettings } from '../panel/panelTypes';
import type { CellEditing } from './cellEditing';
import type { Column, ColumnEntry } from './column';
import type { ColumnModel } from './columnModel';

/**
 * What other code may do with any selection, of rows or of cells. Rows count from 0 among the rows of the store.
 * While it is locked, nothing changes. Each change raises "selectionchange" (model).
 */
export interface GridSelection extends Emitter {
  /** If true, the user can select one row or cell at most. */
  singleSelect?: boolean;
  /** Begins to listen to the grid, which calls it once. */
  initEvents(grid: Grid): void;
  /** Moves the editor of a cell on the keys that are pressed in its field. */
  onEditorKey(field: Field, event: KeyboardEvent): void;
  /** Selects a row. Without `keep` the others are deselected. */
  selectRow(row: number, keep?: boolean): void;
  /** Selects records. Those that the store doesn't hold are skipped. */
  selectRecords(records: Row[], keep?: boolean): void;
  /** Selects all rows that the store holds. */
  selectAll(): void;
  /** A fast call raises no events and leaves the page as it is. */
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

/** A column in the stored state of a grid. */
export type StoredColumn = Pick<Column, 'id' | 'width' | 'hidden'>;

/** How the columns of a list fill its width. */
export interface FittingOptions {
  /** The columns share a narrow box as well, down to this width. Without it they don't get narrower than they were. */
  leastWidth?: number;
  /** This much stays free at the end. */
  spare?: number;
  /** True if the `colWidth` of a column is its share in percent. */
  hasShares?: boolean;
  /** True if the column model raises no events for the new widths. */
  isQuiet?: boolean;
}

export interface GridViewSettings {
  /** Shown when there are no rows. */
  emptyText?: string;
  /** If true, a click on a header does nothing. */
  headersOff?: boolean;
  /** The width kept free for the scroll bar, by default that of the bar. */
  scrollOffset?: number;
  fitting?: FittingOptions;
  /** If true, a list of any length counts a row that shows in part as a whole one. */
  syncRowHeight?: boolean;
  /** Returns more classes for a row. */
  getRowClass?(record: Row, row: number, store: Store): string;
}

export interface ScrollState {
  left: number;
  top: number;
}

/**
 * Draws the rows and cells. A row or cell that isn't on show has no element.
 *
 * Events: "beforerefresh", "refresh" and, for headers alone, "headerdraw" (view); "rowupdated" and "rowremoved"
 * (view, row, record); "rowsinserted" (view, first row, last row); "rowbodyclose" (view, record, body), before the
 * body of a row goes.
 */
export interface GridView extends Emitter, GridViewSettings {
  /** True if the grid is narrow and shows each record in one column. */
  isResponsiveGrid?: boolean;
  /** Begins to follow the grid's store and columns. The grid calls it once. */
  init(grid: Grid): void;
  /** Draws the view for the first time. The table comes into the page with the first `layout`. */
  render(parent: HTMLElement): void;
  /** Redraws the view for a new store or new columns of the grid. */
  rebind(): void;
  /** Draws headers and rows again. */
  refresh(): void;
  /** Draws one row again. Its body stays. */
  refreshRow(row: number | Row): void;
  /** Shares out the width among the columns. */
  layout(): void;
  /** Shows a text if there are no rows. */
  showEmptyText(text?: string): void;
  /** This method and the next show whether a row or a cell is selected. */
  markRow(row: number, isSelected: boolean): void;
  markCell(row: number, column: number, isSelected: boolean): void;
  /** Opens a body below the cells of a row, or returns the open one. It closes when its record goes. */
  openRowBody(row: number): HTMLElement | undefined;
  getRowBody(row: number): HTMLElement | undefined;
  closeRowBody(row: number): void;
  getRow(row: number): HTMLElement | undefined;
  getCell(row: number, column: number): HTMLElement | undefined;
  getHeaderCell(column: number): HTMLElement | undefined;
  /** This method and the next find the row or column that an element stands in, or return false. */
  rowOf(element: Element): number | false;
  columnOf(element: Element): number | false;
  focusRow(row: number): void;
  focusCell(row: number, column: number): void;
  ensureVisible(row: number, column?: number): void;
  getScrollState(): ScrollState;
  restoreScroll(state: ScrollState): void;
  scrollToTop(): void;
  /** Runs when the user has clicked a header. */
  onHeaderClick(column: number): void;
}

/** What a grid offers to the user, and how it looks. */
interface GridFeatures {
  /** The id of the column that takes the spare width. With one, the columns fill the grid. */
  fillColumn?: string;
  /** This setting and the next three are on unless they are false. */
  hasHeaderMenu?: boolean;
  movesColumns?: boolean;
  showsHeaders?: boolean;
  highlightsRows?: boolean;
  /** If true, the header menu can lock columns. */
  locksColumns?: boolean;
  striped?: boolean;
  hasColumnLines?: boolean;
  /** "ROW_SINGLE" lets the user select one row, "CELL_SINGLE" one cell, and an empty text none. */
  selectionType?: string;
}

export interface GridSettings extends PanelSettings, GridFeatures {
  /** Ends with the grid. */
  store?: Store;
  /** The columns. A list of them becomes a model. */
  cm?: ColumnModel | ColumnEntry[];
  selectionModel?: GridSelection;
  /** A view, if the grid needs another class than the usual one. */
  view?: GridView;
  /** Settings for the usual view. */
  viewSettings?: GridViewSettings;
}

/**
 * What other code may do with any grid.
 *
 * Events of rows: "rowmousedown", "rowclick", "rowdblclick" and "rowcontextmenu" (grid, row, event). The same four
 * with "cell" (grid, row, column, event). Of headers: "headerclick" (grid, column, event), which can refuse.
 * "keydown", from the rows, and "contextmenu" (event).
 *
 * Of edited cells: "beforecelledit" (grid, row, column), which can refuse, and "celledit" (grid, row, column, value,
 * earlier value) when the record has the new value.
 *
 * Others: "viewready" (grid), once, before "afterrender"; "bodyscroll" (left, top); "columnresize" (column, width);
 * "columnmove" (old, new); "sortchange" (grid, sort); "reconfigure" (grid, store, model).
 */
export interface Grid extends Component, GridFeatures {
  editing: CellEditing;
  /** All columns, also while a narrow grid shows each record in one. */
  cm: ColumnModel;
  getStore(): Store;
  /** Returns the columns that the view draws. */
  getColumnModel(): ColumnModel;
  getView(): GridView;
  getSelectionModel(): GridSelection;
  /** Changes to another store with other columns. */
  reconfigure(store: Store, cm: ColumnModel): void;
}
