import type { Component } from '../base/component';
import { Hidden } from '../fields/hidden';
import { type CellPlace, placeCells } from '../layouts/cellPlaces';
import { registerLayout } from '../layouts/layout';
import { FormLayout } from './formLayout';
import './tableFormLayout.css';

/** A hidden input would leave a hole in the table. */
const takesCell = (child: Component): boolean => !(child instanceof Hidden);

/** Leaves an element alone that stands there already: one that moves loses the focus. */
function placeAt(parent: HTMLElement, position: number, element: HTMLElement): void {
  const there = parent.children[position] ?? null;
  if (there !== element) parent.insertBefore(element, there);
}

/**
 * Children stand in a table of so many `columns`, each in a cell of its own, and fields with their labels.
 * `colspan` and `rowspan` make a cell larger.
 */
export class TableFormLayout extends FormLayout {
  /** Metadata may give the number as a text. */
  declare columns?: number | string;
  declare private body: HTMLTableSectionElement;
  declare private columnGroup: HTMLTableColElement;
  declare private cells: Map<Component, HTMLTableCellElement>;

  override run(): void {
    if (!this.cells) this.addTable();
    this.dropCells();
    this.arrangeCells();
    super.run();
  }

  override renderItem(child: Component, position: number): void {
    const cell = takesCell(child) ? this.cells.get(child) : this.container.contentElement;
    // A listener may have taken the child out during this pass.
    if (cell && child.owner === this.container) super.renderItem(child, position, cell);
  }

  /** A cell holds one child, so none can stand before it. */
  protected override nodeAfter(position: number, into: HTMLElement): ChildNode | null {
    return into === this.container.contentElement
      ? super.nodeAfter(position, into)
      : into.firstChild;
  }

  private addTable(): void {
    const table = document.createElement('table');
    table.className = 'vq-form-table';
    table.role = 'presentation';
    this.cells = new Map();
    this.columnGroup = table.appendChild(document.createElement('colgroup'));
    this.body = table.createTBody();
    this.container.contentElement.append(table);
  }

  /** Takes away the cells of children that have gone, and the rows that are empty then. */
  private dropCells(): void {
    for (const [child, cell] of this.cells) {
      if (child.owner === this.container) continue;
      cell.remove();
      this.cells.delete(child);
    }
    for (const row of [...this.body.rows]) if (!row.cells.length) row.remove();
  }

  private arrangeCells(): void {
    const columns = Math.trunc(Number(this.columns)) || undefined;
    const items = this.container.items.filter(takesCell);
    const places = placeCells(items, columns);
    const rows: HTMLTableCellElement[][] = [];
    places.forEach((place, position) => {
      const child = items[position] as Component;
      // A row may have no cell, where those above reach down.
      while (rows.length < place.row + place.rowspan) rows.push([]);
      rows[place.row]?.push(this.cellOf(child, place));
    });
    for (const [position, cells] of rows.entries()) this.placeRow(cells, position);
    while (this.body.rows.length > rows.length) this.body.deleteRow(-1);
    const width = columns ?? Math.max(1, ...places.map(({ column, colspan }) => column + colspan));
    this.columnGroup.span = width;
    this.body.style.setProperty('--columns', String(width));
  }

  private cellOf(child: Component, { column, colspan, rowspan }: CellPlace): HTMLTableCellElement {
    const cell = this.cells.get(child) ?? document.createElement('td');
    this.cells.set(child, cell);
    cell.className =
      `x-table-layout-cell x-table-layout-column-${column} ${child.ctCls ?? ''}`.trim();
    cell.colSpan = colspan;
    cell.rowSpan = rowspan;
    cell.style.setProperty('--column', String(column));
    cell.style.setProperty('--colspan', String(colspan));
    return cell;
  }

  /** The row of the first cell moves with it. */
  private placeRow(cells: HTMLTableCellElement[], position: number): void {
    const known = cells[0]?.parentElement as HTMLTableRowElement | null | undefined;
    const isFree = known && known.rowIndex >= position;
    const row = isFree ? known : document.createElement('tr');
    placeAt(this.body, position, row);
    for (const [place, cell] of cells.entries()) placeAt(row, place, cell);
  }
}

registerLayout('tableform', TableFormLayout);
