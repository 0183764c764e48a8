import type { Component } from '../base/component';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { ColumnModel } from './columnModel';

/** The selection holds records, so it survives sorting. */
export interface GridSelection {
  selectRow(row: number, keep?: boolean): void;
  /** Returns the rows in the order of selection. */
  getSelections(): Row[];
  getSelected(): Row | undefined;
  getSelectedIndex(): number;
}

/** Draws the rows and cells. One that isn't on show has no element. */
export interface GridView {
  /** A narrow grid shows each record in one column. */
  isResponsiveGrid?: boolean;
  getRow(row: number): HTMLElement | undefined;
  getCell(row: number, column: number): HTMLElement | undefined;
  /** Draws headers and rows anew. */
  refresh?(): void;
}

/** What others may do with any grid. */
export interface Grid extends Component {
  /** "ROW_SINGLE" lets the user select one row, and an empty text none. */
  selectionType?: string;
  getStore(): Store;
  getColumnModel(): ColumnModel;
  getView(): GridView;
  getSelectionModel(): GridSelection;
}
