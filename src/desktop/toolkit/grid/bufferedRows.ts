import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { RowRange } from './bufferedRange';
import { GridRows, type RowsSettings } from './gridRows';
import type { RowDrawing } from './rowDrawing';
import { TypedLines } from './typedLines';

/** Makes an empty element that is as high as the rows that aren't drawn. */
function createSpace(): HTMLTableSectionElement {
  const space = document.createElement('tbody');
  space.ariaHidden = 'true';
  space.append(document.createElement('tr'));
  return space;
}

function stretch({ rows }: HTMLTableSectionElement, height: number): void {
  const [line] = rows as Iterable<HTMLElement> as [HTMLElement];
  line.style.height = `${height}px`;
}

/**
 * Draws only some of the rows, and leaves room for all others. When the user scrolls, lines that have gone out of
 * sight are used for the rows that come into sight.
 */
export class BufferedRows extends GridRows {
  readonly before = createSpace();
  readonly after = createSpace();
  readonly typed = new TypedLines(this.element);
  rowHeight = 0;
  /** The rows to be drawn, as far as the store holds them. */
  wanted: RowRange = { start: 0, end: 0 };

  constructor(
    drawing: RowDrawing,
    settings: RowsSettings,
    private readonly store: () => Store,
  ) {
    super(drawing, settings);
  }

  /** Draws all lines again. */
  override show(): void {
    const { start, records } = this.held;
    this.first = start;
    this.typed.clear();
    super.show(records);
    this.keepRoom();
  }

  /** The lines never just go on with the next records: each load brings another buffer. */
  override isContinuedBy(): boolean {
    return false;
  }

  override insert(): void {
    this.show();
  }

  override remove(): void {
    this.show();
  }

  /**
   * Shows the wanted rows in the lines that are there, and returns those written again. Rows that stay in sight
   * aren't touched.
   */
  move(): number[] {
    const { start, records } = this.held;
    const { lines } = this;
    this.turn(start - this.first);
    this.freeLines(records);
    this.first = start;
    while (lines.length > records.length) this.drop();
    const written = [...records.keys()].filter((position) =>
      this.showAt(position, records[position] as Row),
    );
    this.keepRoom();
    return written.map((position) => start + position);
  }

  override redraw(row: number): void {
    super.redraw(row);
    const record = this.lineOf(row) ? undefined : this.store().getAt(row);
    if (record) this.typed.drop(record);
  }

  override fillColumn(column: number): void {
    super.fillColumn(column);
    for (const { line, record } of this.typed.hidden) {
      if (line.cells[column]?.firstElementChild?.hasChildNodes()) continue;
      this.drawing.fill(line, record, Number(line.dataset.rowIndex), column);
    }
  }

  protected override numberLine(line: HTMLElement, row: number): void {
    super.numberLine(line, row);
    // The line of the headers counts, too.
    line.ariaRowIndex = String(row + 2);
  }

  /** Near an edge of the buffer the rows on its other side fill up, so that the number of lines stays the same. */
  private get held(): { start: number; records: Row[] } {
    const { first, rows } = this.store();
    const { start, end } = this.wanted;
    const count = end - start;
    const index = Math.max(0, Math.min(start - first, rows.length - count));
    return { start: first + index, records: rows.slice(index, index + count) };
  }

  /**
   * Moves lines from one end to the other. If most lines would have to move, they all stay, and only their values
   * change. The same goes for a line with the focus, which it would lose by moving.
   */
  private turn(shift: number): void {
    const { lines, records, element } = this;
    const count = Math.abs(shift);
    const moving = shift > 0 ? lines.slice(0, count) : lines.slice(-count);
    const hasFocus = moving.some((line) => line.contains(document.activeElement));
    if (!shift || count > lines.length / 2 || hasFocus) return;
    const moved = (shift > 0 ? records.slice(0, count) : records.slice(-count)) as Row[];
    for (const record of moved) this.closeBody(record);
    if (shift > 0) {
      element.append(...moving);
      lines.push(...lines.splice(0, count));
      records.push(...records.splice(0, count));
    } else {
      element.prepend(...moving);
      lines.unshift(...lines.splice(-count));
      records.unshift(...records.splice(-count));
    }
  }

  /** A line in which the user has entered something stays with its record, and another one takes its place. */
  private freeLines(next: Row[]): void {
    for (const [position, line] of this.lines.entries()) {
      const record = this.records[position] as Row;
      if (record === next[position] || !this.typed.has(line)) continue;
      const free = this.draw(record, position);
      line.replaceWith(free);
      this.lines[position] = free;
      this.typed.setAside(line, record);
    }
  }

  /** Returns false if the row already stands there. */
  private showAt(position: number, record: Row): boolean {
    const row = this.first + position;
    const line = this.lines[position];
    const earlier = this.records[position];
    if (earlier === record && line?.dataset.rowIndex === String(row)) return false;
    if (earlier) this.closeBody(earlier);
    this.records[position] = record;
    const typed = this.typed.take(record);
    if (typed) {
      if (line) line.replaceWith(typed);
      else this.element.append(typed);
      this.lines[position] = typed;
      this.drawing.mark(typed, record, row);
      this.numberLine(typed, row);
    } else if (line) {
      this.drawing.rewrite(line, record, row);
      this.numberLine(line, row);
    } else {
      const drawn = this.draw(record, position);
      this.lines[position] = drawn;
      this.element.append(drawn);
    }
    return true;
  }

  private drop(): void {
    const record = this.records.pop();
    if (record) this.closeBody(record);
    this.lines.pop()?.remove();
  }

  private keepRoom(): void {
    const { first, count, rowHeight } = this;
    const { totalLength } = this.store();
    stretch(this.before, Math.min(first, totalLength) * rowHeight);
    stretch(this.after, Math.max(0, totalLength - first - count) * rowHeight);
  }
}
