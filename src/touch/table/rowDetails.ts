import { element } from '#kit/document/element';
import type { TableColumn } from './tableTypes';

interface Details {
  element: HTMLTableRowElement;
  /** The contents borrowed from cells, by the cell that gets them back. */
  lent: Map<HTMLTableCellElement, HTMLElement>;
}

/** Scripts hide a column by its style. Its values must not show in the details either. */
const isFolded = (cell: HTMLElement): boolean =>
  cell.style.display !== 'none' && getComputedStyle(cell).display === 'none';

/**
 * Shows the folded columns of a row below it. The details borrow the contents of the cells, so that a field there
 * keeps its value and its listeners.
 */
export class RowDetails {
  private readonly open = new Map<HTMLTableRowElement, Details>();

  constructor(private readonly columns: TableColumn[]) {}

  get openRows(): HTMLTableRowElement[] {
    return [...this.open.keys()];
  }

  isOpen(row: HTMLTableRowElement): boolean {
    return this.open.has(row);
  }

  /** Returns the row with its details, if it is open. */
  withDetails(row: HTMLTableRowElement): HTMLTableRowElement[] {
    const details = this.open.get(row);
    return details ? [row, details.element] : [row];
  }

  /** Returns the text of a cell, even while the details have borrowed its content. */
  textOf(row: HTMLTableRowElement, cell: HTMLTableCellElement): string {
    return (this.open.get(row)?.lent.get(cell) ?? cell).textContent ?? '';
  }

  /** Returns false if no column is folded. */
  show(row: HTMLTableRowElement, cells: HTMLTableCellElement[]): boolean {
    const folded = cells.filter(isFolded);
    if (folded.length === 0) return false;
    // Fields look for the index of their record on the elements around them.
    const list = element('dl', { 'data-row-index': row.dataset.rowIndex });
    const lent = new Map<HTMLTableCellElement, HTMLElement>();
    for (const cell of folded) {
      const { id = '', title = '' } = this.columns[cells.indexOf(cell)] ?? {};
      const value = element('dd', {}, ...cell.childNodes);
      // By this class, scripts hide or mark a column.
      list.append(element('div', { class: `column_${id}` }, element('dt', {}, title), value));
      lent.set(cell, value);
    }
    const wideCell = element('td', { colspan: row.cells.length }, list);
    const details = element('tr', { class: 'row-details' }, wideCell);
    row.after(details);
    this.open.set(row, { element: details, lent });
    return true;
  }

  hide(row: HTMLTableRowElement): void {
    const details = this.open.get(row);
    if (!details) return;
    for (const [cell, value] of details.lent) cell.append(...value.childNodes);
    details.element.remove();
    this.open.delete(row);
  }

  /** Forgets the rows, whose details have gone together with them. */
  clear(): void {
    this.open.clear();
  }
}
