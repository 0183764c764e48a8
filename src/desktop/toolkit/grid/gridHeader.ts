import { frameworkText } from '#core/texts/frameworkText';
import { createIconButton } from '../base/iconButton';
import { setText } from '../base/setContent';
import { setTip } from '../tips/setTip';
import type { Column } from './column';
import type { ColumnStyles } from './columnStyles';
import type { Grid } from './gridTypes';
import { columnClass } from './rowDrawing';

export const menuButtonClass = 'vq-grid-menu-button';
export const edgeClass = 'vq-grid-edge';

/** Draws the headers of a grid's columns, and marks the one by which the rows are sorted. */
export class GridHeader {
  readonly element = document.createElement('thead');
  private cells: HTMLTableCellElement[] = [];
  private sorting = '';

  constructor(
    private readonly grid: Grid,
    private readonly styles: ColumnStyles,
  ) {
    this.element.hidden = grid.showsHeaders === false;
  }

  draw(): void {
    const line = document.createElement('tr');
    this.cells = this.grid.getColumnModel().columns.map((column) => this.drawCell(column));
    line.append(...this.cells);
    this.element.replaceChildren(line);
    this.sorting = this.readSorting();
    this.markSorted();
  }

  cellOf(column: number): HTMLTableCellElement | undefined {
    return this.cells[column];
  }

  /** Returns the place of the column in whose header an element stands, or -1. */
  columnOf(element: Element): number {
    return this.cells.findIndex((cell) => cell.contains(element));
  }

  /** Shows how the rows are sorted now, and says whether that has changed. */
  showSort(): boolean {
    const sorting = this.readSorting();
    if (sorting === this.sorting) return false;
    this.sorting = sorting;
    this.markSorted();
    return true;
  }

  private readSorting(): string {
    const { field = '', direction = '' } = this.grid.getStore().sortInfo ?? {};
    return `${field} ${direction}`;
  }

  private markSorted(): void {
    const { sortInfo } = this.grid.getStore();
    for (const [position, cell] of this.cells.entries()) {
      const column = this.grid.getColumnModel().columnAt(position);
      const isSorted = sortInfo && column?.dataIndex === sortInfo.field;
      const order = sortInfo?.direction === 'DESC' ? 'descending' : 'ascending';
      cell.ariaSort = isSorted ? order : null;
    }
  }

  private drawCell(column: Column): HTMLTableCellElement {
    const cell = document.createElement('th');
    cell.className = `x-grid3-hd ${columnClass(column)} ${this.styles.classOf(column)}`;
    cell.dataset.columnId = column.id;
    if (column.align === 'end') cell.dataset.align = 'end';
    cell.tabIndex = -1;
    const label = document.createElement('div');
    label.className = 'x-grid3-hd-inner';
    setText(label, column.drawHeader());
    if (column.tooltip) setTip(cell, column.tooltip);
    if (column.sortable) cell.classList.add('vq-sortable');
    cell.append(label);
    if (this.grid.hasHeaderMenu !== false && column.hasMenu !== false) {
      const name = frameworkText('LBL_COLUMN_MENU', 'Column menu');
      const button = createIconButton(menuButtonClass, '', name);
      button.tabIndex = -1;
      button.ariaHasPopup = 'menu';
      cell.append(button);
    }
    if (column.resizable !== false && !column.fixed) {
      const edge = document.createElement('div');
      edge.className = edgeClass;
      cell.append(edge);
    }
    return cell;
  }
}
