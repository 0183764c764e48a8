import { deferSection, sectionSize } from '#kit/document/forms/formSections';
import type { Component } from '../base/component';
import { Hidden } from '../fields/hidden';
import { type CellArea, placeCells } from '../layouts/cellAreas';
import { registerLayout } from '../layouts/layout';
import { FormLayout } from './formLayout';
import './tableFormLayout.css';

/** Says whether a component gets a cell. A hidden input would leave a gap in the table. */
const takesCell = (child: Component): boolean => !(child instanceof Hidden);

/** Inserts an element, unless it stands there already: one that moves loses the focus. */
function insertAt(parent: Element, position: number, element: Element): void {
  const there = parent.children[position] ?? null;
  if (there !== element) parent.insertBefore(element, there);
}

/** The cells of one row. A section can only begin with a free row, into which no cell of an earlier row reaches. */
interface CellRow {
  cells: HTMLTableCellElement[];
  isFree: boolean;
}

/**
 * Puts the children into a table with so many `columns`. Each has its own cell, and fields have their labels.
 * `colspan` and `rowspan` make a cell larger.
 */
export class TableFormLayout extends FormLayout {
  /** The metadata may have the number as a text. */
  columns?: number | string;
  declare private table: HTMLTableElement;
  declare private cells: Map<Component, HTMLTableCellElement>;

  override run(): void {
    if (!this.cells) this.addTable();
    this.dropCells();
    this.arrangeCells();
    if (!this.table.parentElement) this.container.contentElement.append(this.table);
    super.run();
  }

  override renderItem(child: Component, position: number): void {
    const cell = takesCell(child) ? this.cells.get(child) : this.container.contentElement;
    // During this pass, a listener may have removed the child.
    if (cell && child.owner === this.container) super.renderItem(child, position, cell);
  }

  /** A cell holds one child, so none can stand before it. */
  protected override nodeAfter(position: number, into: HTMLElement): ChildNode | null {
    return into === this.container.contentElement
      ? super.nodeAfter(position, into)
      : into.firstChild;
  }

  private addTable(): void {
    this.cells = new Map();
    this.table = document.createElement('table');
    this.table.className = 'vq-form-table';
    this.table.role = 'presentation';
  }

  /** Removes the cells of children that have gone. */
  private dropCells(): void {
    for (const [child, cell] of this.cells) {
      if (child.owner === this.container) continue;
      cell.remove();
      this.cells.delete(child);
    }
  }

  private dropEmptyRows(): void {
    for (const part of ['tbody > tr', 'tbody']) {
      for (const empty of this.table.querySelectorAll(`:scope > ${part}:empty`)) empty.remove();
    }
  }

  private arrangeCells(): void {
    const columns = Math.trunc(Number(this.columns)) || undefined;
    const items = this.container.items.filter(takesCell);
    const areas = placeCells(items, columns);
    const rows: CellRow[] = [];
    let started = -1;
    let reach = 0;
    areas.forEach((area, position) => {
      if (area.row !== started) rows.push({ cells: [], isFree: reach <= area.row });
      started = area.row;
      reach = Math.max(reach, area.row + area.rowspan);
      rows.at(-1)?.cells.push(this.cellOf(items[position] as Component, area));
    });
    this.insertRows(rows);
    const width = columns ?? Math.max(1, ...areas.map(({ column, colspan }) => column + colspan));
    this.table.style.setProperty('--columns', String(width));
  }

  private cellOf(child: Component, { column, colspan, rowspan }: CellArea): HTMLTableCellElement {
    const cell = this.cells.get(child) ?? document.createElement('td');
    this.cells.set(child, cell);
    cell.className =
      `x-table-layout-cell x-table-layout-column-${column} ${child.ctCls ?? ''}`.trim();
    if (cell.colSpan !== colspan || cell.rowSpan !== rowspan) {
      Object.assign(cell, { colSpan: colspan, rowSpan: rowspan });
      cell.style.gridArea = `span ${rowspan} / span ${colspan}`;
    }
    return cell;
  }

  private insertRows(rows: CellRow[]): void {
    const filled = new Map<Element, CellRow>();
    for (const cellRow of rows) {
      const { cells } = cellRow;
      // A row moves together with its first cell.
      const known = cells[0]?.parentElement;
      const row = known && !filled.has(known) ? known : document.createElement('tr');
      filled.set(row, cellRow);
      for (const [index, cell] of cells.entries()) insertAt(row, index, cell);
    }
    // Removed first, since an empty row would cause the rows after it to move.
    this.dropEmptyRows();
    let last: Element | undefined;
    let rowsLeft = rows.length;
    for (const [row, { isFree }] of filled) {
      if (last) this.insertBelow(last, row, isFree, rowsLeft);
      else insertAt(this.table.tBodies[0] ?? this.table.createTBody(), 0, row);
      last = row;
      rowsLeft -= 1;
    }
  }

  private insertBelow(last: Element, row: Element, isFree: boolean, rowsLeft: number): void {
    const section = last.parentElement as HTMLElement;
    const nextSection = section.nextElementSibling;
    const canBreak = isFree && last === section.lastElementChild;
    const below = canBreak && nextSection ? nextSection.firstElementChild : last.nextElementSibling;
    if (row === below) return;
    if (canBreak && !nextSection && section.childElementCount >= sectionSize) {
      const added = this.table.createTBody();
      deferSection(this.container, added, Math.min(rowsLeft, sectionSize));
      added.append(row);
    } else last.after(row);
  }
}

registerLayout('tableform', TableFormLayout);
