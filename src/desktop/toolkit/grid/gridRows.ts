import { needs } from '#core/needs';
import type { Row } from '../data/row';
import type { RowDrawing } from './rowDrawing';

const stripe = 'x-grid3-row-alt';

export interface RowsSettings {
  /** True if every second row is shaded. */
  striped?: boolean;
  /** Runs before the body below a record's cells is removed. */
  onBodyClosed(record: Row, body: HTMLElement): void;
}

/**
 * Draws the lines of the rows on show. A row may have a body below its cells, which stays open while its record is
 * shown, with all that the user has typed there.
 */
export class GridRows {
  readonly element = document.createElement('tbody');
  /** The number of records before the first line. */
  first = 0;
  protected records: Row[] = [];
  /** A line is made when it is first needed. Until then its index is a hole in the array, which `forEach` skips. */
  protected lines: HTMLTableRowElement[] = [];
  private readonly bodies = new Map<Row, HTMLTableRowElement>();

  constructor(
    /** Replaced whenever the columns have changed. */
    public drawing: RowDrawing,
    private readonly settings: RowsSettings,
  ) {}

  get count(): number {
    return this.lines.length;
  }

  /** Replaces all rows with those of other records. */
  show(records: Row[]): void {
    this.records = [...records];
    this.lines = new Array(records.length);
    for (const record of [...this.bodies.keys()]) {
      if (!records.includes(record)) this.closeBody(record);
    }
    this.attach();
  }

  /** Says whether these records are the present ones with more at the end, as after a further page. */
  isContinuedBy(records: Row[]): boolean {
    const { length } = this.records;
    return (
      length > 0 &&
      records.length > length &&
      this.records.every((record, position) => record === records[position])
    );
  }

  insert(position: number, records: Row[]): void {
    const next = this.lines[position] ?? null;
    const added = records.map((record, index) => this.draw(record, position + index));
    const parent = next?.parentElement ?? this.element;
    for (const line of added) parent.insertBefore(line, next);
    this.records.splice(position, 0, ...records);
    this.lines.splice(position, 0, ...added);
    if (next) this.number();
  }

  remove(position: number): void {
    const [record] = this.records.splice(position, 1);
    const [line] = this.lines.splice(position, 1);
    if (record) this.closeBody(record);
    line?.remove();
    this.number();
  }

  redraw(row: number): void {
    const position = row - this.first;
    const record = this.records[position];
    const line = this.lines[position];
    if (!record || !line) return;
    this.drawing.redraw(line, record, row);
    this.numberLine(line, row);
  }

  /** Writes the cells of a column that was hidden until now. */
  fillColumn(column: number): void {
    this.lines.forEach((line, position) => {
      const isEmpty = !line.cells[column]?.firstElementChild?.hasChildNodes();
      const record = this.records[position];
      if (isEmpty && record) this.drawing.fill(line, record, this.first + position, column);
    });
  }

  /** Returns the line of a row, if it is on show. */
  lineOf(row: number): HTMLTableRowElement | undefined {
    return this.lines[row - this.first];
  }

  /** Returns the record that a row shows. */
  recordAt(row: number): Row | undefined {
    return this.records[row - this.first];
  }

  /** Opens the body below the cells of a row, or returns the open one. */
  openBody(row: number): HTMLElement | undefined {
    const position = row - this.first;
    const [record, line] = [this.records[position], this.lines[position]];
    if (!record || !line) return undefined;
    const open = this.bodyOf(row);
    if (open) return open;
    const bodyLine = document.createElement('tr');
    bodyLine.className = 'vq-row-body';
    bodyLine.insertCell().colSpan = line.cells.length;
    const body = document.createElement('div');
    body.className = 'x-grid3-row-body';
    bodyLine.cells[0]?.append(body);
    this.bodies.set(record, bodyLine);
    line.after(bodyLine);
    return body;
  }

  bodyOf(row: number): HTMLElement | undefined {
    const record = this.recordAt(row);
    const bodyLine = record && this.bodies.get(record);
    return bodyLine?.cells[0]?.firstElementChild as HTMLElement | undefined;
  }

  closeBody(record: Row): void {
    const bodyLine = this.bodies.get(record);
    if (!bodyLine) return;
    this.bodies.delete(record);
    this.settings.onBodyClosed(record, bodyLine.querySelector('.x-grid3-row-body') as HTMLElement);
    needs.removeElement(bodyLine);
  }

  /** Adds all lines to the page at once. */
  protected attach(): void {
    this.element.replaceChildren(...this.partsFrom(0, this.records.length));
  }

  /** Returns the lines of some rows, and the bodies below them. */
  protected partsFrom(first: number, count: number): HTMLElement[] {
    return Array.from({ length: count }, (_, index) => this.partsAt(first + index)).flat();
  }

  private partsAt(position: number): HTMLElement[] {
    const record = this.records[position] as Row;
    const body = this.bodies.get(record);
    const line = this.lines[position] ?? this.draw(record, position);
    this.lines[position] = line;
    if (!body) return [line];
    // There may be more columns than before.
    (body.cells[0] as HTMLTableCellElement).colSpan = line.cells.length;
    return [line, body];
  }

  protected draw(record: Row, position: number): HTMLTableRowElement {
    const row = this.first + position;
    const line = this.drawing.draw(record, row);
    this.numberLine(line, row);
    return line;
  }

  private number(): void {
    this.lines.forEach((line, position) => {
      this.numberLine(line, this.first + position);
    });
  }

  protected numberLine(line: HTMLElement, row: number): void {
    line.dataset.rowIndex = String(row);
    if (this.settings.striped) line.classList.toggle(stripe, row % 2 === 1);
  }
}
