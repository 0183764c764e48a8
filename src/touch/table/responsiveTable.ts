import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import { foldingClasses, toggleClass } from '#kit/lists/foldedColumns';
import { inShownOrder } from '#kit/lists/shownOrder';
import { oppositeDirection } from '#kit/lists/sorting';
import { RowDetails } from './rowDetails';
import { createHeader, markOrder, valueClass } from './tableHead';
import type { TableColumn, TableOrder, TableRow, TableSettings } from './tableTypes';
import './responsiveTable.css';

/** A tap on any of these presses that element, and doesn't open its row. */
const controls =
  'a, button, input, select, textarea, label, .row-lead, [data-single-click="true"], [data-input="true"]';

/**
 * A table that fits the screen. Columns without enough room fold into the details of each row, which open at a tap.
 * The table sorts and searches the rows that it shows, without a request.
 */
export class ResponsiveTable {
  readonly element = element('table', { class: 'responsive-table' });
  /** The headers of all columns, in their order. */
  readonly headers: HTMLTableCellElement[];
  /** Called for a tap on the details of a row, or on a row that has nothing to open. */
  onSpareTap?: (row: HTMLTableRowElement, event: JQuery.TriggeredEvent) => void;
  private readonly body = this.element.createTBody();
  private readonly details: RowDetails;
  private readonly foldingClasses: string[];
  private readonly toggleHeader: HTMLTableCellElement;
  /** The rows in the order in which they came. */
  private rows: HTMLTableRowElement[] = [];
  private readonly sources = new WeakMap<HTMLTableRowElement, TableRow>();
  private order?: TableOrder;
  private wanted = { text: '', columnId: '' };

  constructor(
    owner: Owner,
    private readonly settings: TableSettings,
  ) {
    const { columns, kept, lead } = settings;
    this.details = new RowDetails(columns);
    this.foldingClasses = foldingClasses(columns, kept);
    this.headers = columns.map((column, index) =>
      createHeader(column, this.foldingClasses[index] ?? ''),
    );
    const head = this.element.createTHead().insertRow();
    if (lead) addLead(head, 'row-lead', lead);
    head.append(...this.headers);
    this.toggleHeader = addCell(head, 'hidden');
    this.listen(owner);
  }

  get columns(): TableColumn[] {
    return this.settings.columns;
  }

  /** The headers of the columns that are not hidden. */
  get shownHeaders(): HTMLTableCellElement[] {
    return this.headers.filter((_, index) => !this.settings.columns[index]?.isHidden);
  }

  get openRows(): HTMLTableRowElement[] {
    return this.details.openRows;
  }

  /** Shows these rows in place of the earlier ones, in the order that the user has chosen. */
  showRows(rows: TableRow[]): HTMLTableRowElement[] {
    this.empty();
    this.rows = rows.map((row) => this.createRow(row));
    this.toggleHeader.className = rows.length > 0 ? toggleClass(this.foldingClasses) : 'hidden';
    this.arrange();
    this.applySearch();
    return this.rows;
  }

  /** Shows a line of text in place of rows. */
  showNote(text: string): void {
    this.showRows([]);
    const row = this.body.insertRow();
    row.className = 'no-data';
    this.addWideCell(row).textContent = text;
  }

  /** Shows something below the rows, in place of what stood there. */
  showFooter(content?: Node, className = ''): void {
    $(this.element.tFoot ?? []).remove();
    if (!content) return;
    const cell = this.addWideCell(this.element.createTFoot().insertRow());
    cell.className = className;
    cell.append(content);
  }

  rowAt(index: number): HTMLTableRowElement | undefined {
    return this.rows.find((row) => this.sources.get(row)?.index === index);
  }

  /** Returns the row that an element belongs to, whether it stands in a cell or in the details. */
  rowOf(inside: Element): HTMLTableRowElement | undefined {
    return this.rows.find((row) =>
      this.details.withDetails(row).some((part) => part.contains(inside)),
    );
  }

  isOpen(row: HTMLTableRowElement): boolean {
    return this.details.isOpen(row);
  }

  /** Opens or closes the details of a row. A row only opens if a column has been folded. */
  toggle(row: HTMLTableRowElement, isOpen = !this.isOpen(row)): void {
    if (!this.rows.includes(row) || isOpen === this.isOpen(row)) return;
    if (!isOpen) this.details.hide(row);
    else if (!this.details.show(row, this.cellsOf(row))) return;
    row.classList.toggle('is-open', isOpen);
    row.querySelector('.row-toggle')?.setAttribute('aria-expanded', String(isOpen));
    this.settings.onToggle?.(row, isOpen);
  }

  closeAll(): void {
    for (const row of this.openRows) this.toggle(row, false);
  }

  /** Sorts the rows on show and those that come later. */
  sort(order: TableOrder): void {
    this.order = order;
    markOrder(this.headers, this.settings.columns, order);
    this.arrange();
  }

  /** Shows only the rows with this text, in one column or in any. */
  search(text: string, columnId = ''): void {
    this.wanted = { text: text.trim().toLocaleLowerCase(), columnId };
    this.applySearch();
  }

  private listen(owner: Owner): void {
    for (const [index, header] of this.headers.entries()) {
      const { id } = this.settings.columns[index] as TableColumn;
      listen(owner, header, 'click', () => this.sortByTap(id));
    }
    listen(owner, this.body, 'click', 'tr[data-row-index], .row-details', (event) => {
      const { target, currentTarget } = event;
      const row = this.rowOf(currentTarget);
      if (!row) return;
      const control = (target as Element).closest(controls);
      const isTapOnRow = !control || !currentTarget.contains(control);
      const { onTap } = this.settings;
      if (isTapOnRow && onTap) onTap(row);
      else if (isTapOnRow || controlAt(control, '.row-toggle')) {
        const wasOpen = this.isOpen(row);
        // A tap on the details leaves them open.
        if (row === currentTarget) this.toggle(row);
        if (this.isOpen(row) === wasOpen) this.onSpareTap?.(row, event);
      }
    });
    // The keyboard of a phone changes only the height of the page.
    let width = innerWidth;
    listen(owner, window, 'resize', () => {
      if (innerWidth === width) return;
      width = innerWidth;
      this.closeAll();
      this.openAllIfWanted();
    });
  }

  private sortByTap(columnId: string): void {
    const isAgain = this.order?.columnId === columnId;
    const direction = isAgain ? oppositeDirection(this.order?.direction ?? '') : 'ASC';
    this.sort({ columnId, direction });
  }

  private createRow(source: TableRow): HTMLTableRowElement {
    const { columns, lead } = this.settings;
    const row = element('tr', { 'data-row-index': source.index });
    // Scripts find the cells with boxes by the second class.
    if (lead) addLead(row, 'row-lead selTypeTDCoumn', source.lead);
    for (const [index, column] of columns.entries()) {
      const classes = [`column_${column.id}`, this.foldingClasses[index], valueClass(column)];
      const cell = addCell(row, classes.filter(Boolean).join(' '), source.cells[index]?.content);
      // Scripts hide a column by the style of its header, which also applies to new rows.
      cell.style.display = this.headers[index]?.style.display ?? '';
    }
    const texts = [...row.cells].map(({ textContent }) => textContent?.trim());
    const toggle = element('button', {
      type: 'button',
      class: 'row-toggle vq-icon-button flaticon-expand_down',
      'aria-label': [frameworkText('LBL_MORE', 'More'), texts.find(Boolean)]
        .filter(Boolean)
        .join(', '),
      'aria-expanded': 'false',
    });
    addCell(row, toggleClass(this.foldingClasses), toggle);
    this.sources.set(row, source);
    return row;
  }

  private cellsOf(row: HTMLTableRowElement): HTMLTableCellElement[] {
    const first = this.settings.lead ? 1 : 0;
    return [...row.cells].slice(first, first + this.settings.columns.length);
  }

  private empty(): void {
    this.details.clear();
    $(this.body).empty();
  }

  private arrange(): void {
    const { order } = this;
    const index = this.settings.columns.findIndex(({ id }) => id === order?.columnId);
    const column = this.settings.columns[index];
    const valueIn = (row: HTMLTableRowElement) => {
      const cell = this.sources.get(row)?.cells[index];
      return cell && 'value' in cell
        ? cell.value
        : this.details.textOf(row, this.cellsOf(row)[index] as HTMLTableCellElement);
    };
    const rows =
      order && column
        ? inShownOrder(this.rows, valueIn, { type: column.type, direction: order.direction })
        : this.rows;
    this.body.append(...rows.flatMap((row) => this.details.withDetails(row)));
  }

  private applySearch(): void {
    const { text, columnId } = this.wanted;
    const searched = this.settings.columns.map(({ id }) => !columnId || id === columnId);
    for (const row of this.rows) {
      const isFound =
        !text ||
        this.cellsOf(row).some(
          (cell, index) =>
            searched[index] && this.details.textOf(row, cell).toLocaleLowerCase().includes(text),
        );
      if (!isFound) this.toggle(row, false);
      row.hidden = !isFound;
    }
    this.openAllIfWanted();
  }

  private openAllIfWanted(): void {
    if (!this.settings.opensAll) return;
    for (const row of this.rows) this.toggle(row, !row.hidden);
  }

  private addWideCell(row: HTMLTableRowElement): HTMLTableCellElement {
    const cell = row.insertCell();
    cell.colSpan = this.element.tHead?.rows[0]?.cells.length ?? 1;
    return cell;
  }
}

function addCell(
  row: HTMLTableRowElement,
  className: string,
  content: Node | string = '',
): HTMLTableCellElement {
  const cell = row.insertCell();
  cell.className = className;
  cell.append(content);
  return cell;
}

/** A box is small, so its whole cell takes the tap. */
function addLead(row: HTMLTableRowElement, className: string, lead: Node | string = ''): void {
  addCell(row, className, element('label', {}, lead));
}
