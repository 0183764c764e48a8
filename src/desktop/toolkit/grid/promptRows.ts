import type { Row } from '../data/row';
import { GridRows, type RowsSettings } from './gridRows';
import type { RowDrawing } from './rowDrawing';

interface PromptSettings extends RowsSettings {
  /** Says how many rows the user can see at first. */
  countInSight(): number;
  /** Runs a step once these are on the screen. */
  later(step: () => void): void;
}

/** Draws the rows in sight at once, and the others a moment later, so that a long page shows sooner. */
export class PromptRows extends GridRows {
  /** Counts the rows that are in the page. */
  private placed = 0;

  constructor(
    drawing: RowDrawing,
    private readonly prompt: PromptSettings,
  ) {
    super(drawing, prompt);
  }

  protected override place(): void {
    const { records, prompt } = this;
    this.placed = Math.min(records.length, prompt.countInSight());
    this.element.replaceChildren(...this.partsFrom(0, this.placed));
    if (this.placed < records.length) prompt.later(() => this.complete());
  }

  /** Whoever asks for a row that is still missing gets it. */
  override lineOf(row: number): HTMLTableRowElement | undefined {
    if (row >= this.placed) this.complete();
    return super.lineOf(row);
  }

  override openBody(row: number): HTMLElement | undefined {
    this.complete();
    return super.openBody(row);
  }

  override insert(position: number, records: Row[]): void {
    this.complete();
    super.insert(position, records);
    this.placed = this.count;
  }

  override remove(position: number): void {
    this.complete();
    super.remove(position);
    this.placed = this.count;
  }

  private complete(): void {
    const { placed, count } = this;
    if (placed >= count) return;
    this.placed = count;
    this.element.append(...this.partsFrom(placed, count - placed));
  }
}
