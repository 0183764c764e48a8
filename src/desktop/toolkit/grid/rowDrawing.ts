import { runSafely } from '#core/log/runSafely';
import { isString } from '#core/values/kinds';
import { type Content, setText } from '../base/setContent';
import type { Row } from '../data/row';
import { setTip } from '../tips/setTip';
import type { CellLook, Column } from './column';
import type { ColumnStyles } from './columnStyles';
import type { Grid, GridView } from './gridTypes';

const baseClass = 'x-grid3-row';

/** Returns the class that contains the column's name. Business code and tests look for it. */
export const columnClass = ({ id }: { id: string }): string => `x-grid3-td-${id}`;

/** Makes a cell with all that the cells of a column have in common. */
function createCell(column: Column, position: number, count: number, ruled: string): HTMLElement {
  const cell = document.createElement('td');
  const marks = [ruled, columnClass(column)];
  if (position === 0) marks.push('x-grid3-cell-first');
  if (position === count - 1) marks.push('x-grid3-cell-last');
  if (column.cellCls) marks.push(column.cellCls);
  cell.className = marks.join(' ');
  cell.dataset.columnId = column.id;
  cell.style.cssText = column.css ?? '';
  const inner = document.createElement('div');
  inner.className = 'x-grid3-cell-inner';
  cell.append(inner);
  return cell;
}

/** Changes the letters of an existing text node, which is less work for the browser than a new one. */
function writeText(inner: HTMLElement, text: string): void {
  const { firstChild } = inner;
  if (!(firstChild instanceof Text)) inner.textContent = text;
  else if (firstChild.data !== text) firstChild.data = text;
}

/** These tell a line or a cell from others of its kind. */
const marks = ['class', 'aria-selected', 'data-toggle', 'data-original-title'];

function copyMarks(from: Element, to: Element): void {
  for (const name of marks) {
    const value = from.getAttribute(name);
    if (value === null) to.removeAttribute(name);
    else if (value !== to.getAttribute(name)) to.setAttribute(name, value);
  }
}

/**
 * Draws the lines of a grid's rows. Each is a copy of one pattern, so that only the values remain to be written. The
 * cells of hidden columns stay empty until their column shows.
 */
export class RowDrawing {
  private made?: HTMLTableRowElement;
  private readonly columns: Column[];

  constructor(
    private readonly grid: Grid,
    private readonly view: GridView,
    private readonly styles: ColumnStyles,
  ) {
    this.columns = grid.getColumnModel().columns;
  }

  /** Made for the first row, since the columns often change before there is one. */
  private get pattern(): HTMLTableRowElement {
    this.made ??= this.createPattern();
    return this.made;
  }

  private createPattern(): HTMLTableRowElement {
    const { columns, styles } = this;
    const line = document.createElement('tr');
    line.tabIndex = -1;
    line.append(
      ...columns.map((column, position) =>
        createCell(column, position, columns.length, styles.classOf(column)),
      ),
    );
    return line;
  }

  draw(record: Row, row: number): HTMLTableRowElement {
    const line = this.pattern.cloneNode(true) as HTMLTableRowElement;
    this.write(line, record, row);
    return line;
  }

  /** Shows another record in a line. That is much less work for the browser than a new line. */
  rewrite(line: HTMLTableRowElement, record: Row, row: number): void {
    for (const [position, { hidden }] of this.columns.entries()) {
      const cell = line.cells[position] as HTMLElement;
      const { className } = this.pattern.cells[position] as HTMLElement;
      if (cell.className !== className) cell.className = className;
      if (cell.ariaSelected) cell.ariaSelected = null;
      if (cell.dataset.toggle) setTip(cell);
      // The cell of a hidden column stays empty, and is written when the column shows again.
      const inner = cell.firstElementChild as HTMLElement;
      if (hidden && inner.firstChild) setText(inner, '');
    }
    this.write(line, record, row);
  }

  /**
   * Shows the changes of a record in its line. What looks the same stays, since the user may be pressing it: the
   * browser reports no click on an element that has gone meanwhile.
   */
  redraw(line: HTMLTableRowElement, record: Row, row: number): void {
    const drawn = this.draw(record, row);
    copyMarks(drawn, line);
    for (const [position, next] of [...drawn.cells].entries()) {
      const cell = line.cells[position] as HTMLElement;
      const [inner, nextInner] = [cell.firstElementChild, next.firstElementChild] as Element[];
      copyMarks(next, cell);
      if (!inner?.isEqualNode(nextInner as Element)) inner?.replaceWith(nextInner as Element);
    }
  }

  /** Shows whether a row has changes, and is selected. */
  mark(line: HTMLTableRowElement, record: Row, row: number): void {
    const own = this.view.getRowClass?.(record, row, this.grid.getStore());
    line.className = [baseClass, record.dirty && 'x-grid3-dirty-row', own]
      .filter(Boolean)
      .join(' ');
    line.ariaSelected = String(this.grid.getSelectionModel().isSelected(record));
  }

  private write(line: HTMLTableRowElement, record: Row, row: number): void {
    this.mark(line, record, row);
    for (const [position, { hidden }] of this.columns.entries()) {
      if (!hidden) this.fill(line, record, row, position);
    }
  }

  /** Writes the value of one cell. */
  fill(line: HTMLTableRowElement, record: Row, row: number, position: number): void {
    const { grid } = this;
    const column = this.columns[position] as Column;
    const cell = line.cells[position] as HTMLElement;
    const field = column.dataIndex ?? '';
    const look: CellLook = { css: '' };
    const given = [record.get(field), look, record, row, position, grid.getStore(), grid] as const;
    let content: Content;
    runSafely(() => {
      content = column.draw(...given);
    });
    const inner = cell.firstElementChild as HTMLElement;
    // Most cells hold a plain text, so this case comes first.
    if (isString(content) && !inner.firstElementChild) writeText(inner, content);
    else setText(inner, content);
    cell.classList.add(...look.css.split(/\s+/).filter(Boolean));
    if (look.tip) setTip(cell, look.tip);
    if (record.modified && field in record.modified) cell.classList.add('x-grid3-dirty-cell');
  }
}
