import { frameworkText } from '#core/texts/frameworkText';
import { createIconButton } from '../base/iconButton';
import { setText } from '../base/setContent';
import { setTip } from '../tips/setTip';
import type { Column } from './column';
import { type ColumnGroup, isShown } from './columnGroups';
import type { ColumnStyles } from './columnStyles';
import type { Grid } from './gridTypes';
import { hasMenu } from './headerMenu';
import { columnClass } from './rowDrawing';

export const menuButtonClass = 'vq-grid-menu-button';
export const edgeClass = 'vq-grid-edge';
const startEdgeClass = 'vq-grid-start';

const isResizable = ({ resizable, fixed }: Column): boolean => resizable !== false && !fixed;

function createEdge(className = ''): HTMLElement {
  const edge = document.createElement('div');
  edge.className = `${edgeClass} ${className}`.trim();
  return edge;
}

/** Draws the headers of a grid's columns, and marks the one by which the rows are sorted. */
export class GridHeader {
  readonly element = document.createElement('thead');
  /** Its `col` elements give the columns their widths, also below a header that spans several. */
  readonly columns = document.createElement('colgroup');
  private cells: HTMLTableCellElement[] = [];
  /** The headers of the upper row. */
  private groupCells: HTMLTableCellElement[] = [];
  private sorting = '';

  constructor(
    private readonly grid: Grid,
    private readonly styles: ColumnStyles,
  ) {}

  draw(): void {
    const model = this.grid.getColumnModel();
    const groups = model.getGroups();
    const hasGroups = groups.some(({ isSingle }) => !isSingle);
    const upper = document.createElement('tr');
    const lower = document.createElement('tr');
    this.columns.replaceChildren(
      ...model.columns.map((column) => {
        const col = document.createElement('col');
        col.className = this.styles.classOf(column);
        return col;
      }),
    );
    this.cells = model.columns.map((column) => this.drawCell(column));
    this.groupCells = groups.map((group) => {
      const cells = group.columns.map((column) => this.cells[model.columns.indexOf(column)]);
      const [first] = cells as [HTMLTableCellElement];
      if (!group.isSingle) {
        lower.append(...(cells as Node[]));
        return this.drawGroup(group);
      }
      if (hasGroups) first.rowSpan = 2;
      return first;
    });
    upper.append(...this.groupCells);
    this.element.replaceChildren(...(hasGroups ? [upper, lower] : [upper]));
    this.sorting = this.readSorting();
    this.markSorted();
  }

  cellOf(column: number): HTMLTableCellElement | undefined {
    return this.cells[column];
  }

  /** Returns the index of the column in whose header an element stands, or -1. */
  columnOf(element: Element): number {
    return this.cells.findIndex((cell) => cell.contains(element));
  }

  /** Returns the index of the column whose width an edge changes, or -1. */
  columnOfEdge(edge: Element): number {
    const column = this.columnOf(edge);
    return edge.matches(`.${startEdgeClass}`) ? this.resizableBefore(column) : column;
  }

  groupCellOf(group: number): HTMLTableCellElement | undefined {
    return this.groupCells[group];
  }

  /** Returns the index of the header in the upper row to which an element belongs, or -1. */
  groupOf(element: Element): number {
    const column = this.grid.getColumnModel().columnAt(this.columnOf(element));
    const groups = this.grid.getColumnModel().getGroups();
    return column
      ? groups.findIndex(({ columns }) => columns.includes(column))
      : this.groupCells.findIndex((cell) => cell.contains(element));
  }

  /** Shows how the rows are sorted now, and says whether that has changed. */
  showSort(): boolean {
    const sorting = this.readSorting();
    if (sorting === this.sorting) return false;
    this.sorting = sorting;
    this.markSorted();
    return true;
  }

  /** Returns the index of the visible column before another one, or -1 if the user can't change its width. */
  private resizableBefore(column: number): number {
    const { columns } = this.grid.getColumnModel();
    const before = columns.slice(0, column).findLastIndex(({ hidden }) => !hidden);
    return columns[before] && isResizable(columns[before]) ? before : -1;
  }

  private readSorting(): string {
    const { field = '', direction = '' } = this.grid.getStore().sortInfo ?? {};
    return `${field} ${direction}`;
  }

  /** A header over several columns carries the mark too. */
  private markSorted(): void {
    const { sortInfo } = this.grid.getStore();
    const model = this.grid.getColumnModel();
    const order = sortInfo?.direction === 'DESC' ? 'descending' : 'ascending';
    const isSorted = ({ dataIndex }: Column) =>
      sortInfo !== undefined && dataIndex === sortInfo.field;
    const mark = (cell: HTMLElement | undefined, columns: Column[]) => {
      if (cell) cell.ariaSort = columns.some(isSorted) ? order : null;
    };
    for (const [index, { columns }] of model.getGroups().entries()) {
      mark(this.groupCells[index], columns);
    }
    for (const [index, column] of model.columns.entries()) mark(this.cells[index], [column]);
  }

  private drawGroup(group: ColumnGroup): HTMLTableCellElement {
    const cell = document.createElement('th');
    cell.className = `x-grid3-hd vq-grid-group ${columnClass(group)} ${this.styles.classOf(group)}`;
    cell.colSpan = group.columns.filter(({ hidden }) => !hidden).length || 1;
    cell.hidden = !isShown(group);
    const label = document.createElement('div');
    label.className = 'x-grid3-hd-inner';
    setText(label, group.header);
    cell.append(label);
    return cell;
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
    // Above the headers, the tip would cover the tools of the list.
    cell.dataset.placement = 'bottom';
    if (column.sortable) cell.classList.add('vq-sortable');
    cell.append(label);
    if (hasMenu(this.grid, column)) {
      const name = frameworkText('LBL_COLUMN_MENU', 'Column menu');
      const button = createIconButton(menuButtonClass, '', name);
      button.tabIndex = -1;
      button.ariaHasPopup = 'menu';
      cell.append(button);
    }
    if (isResizable(column)) cell.append(createEdge());
    // The line between two columns can be dragged from both of its sides.
    const index = this.grid.getColumnModel().columns.indexOf(column);
    if (this.resizableBefore(index) >= 0) cell.append(createEdge(startEdgeClass));
    return cell;
  }
}
