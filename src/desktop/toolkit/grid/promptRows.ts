import type { Row } from '../data/row';
import { GridRows, type RowsSettings } from './gridRows';
import type { RowDrawing } from './rowDrawing';

interface PromptSettings extends RowsSettings {
  /** Returns how many rows the user can see at first. */
  countInSight(): number;
  /** Runs a step once those rows are on the screen. */
  later(step: () => void): void;
}

/** Draws the rows in sight at once, and the others a moment later, so that a long page shows sooner. */
export class PromptRows extends GridRows {
  /** The number of rows that are in the page. */
  private attachedCount = 0;

  constructor(
    drawing: RowDrawing,
    private readonly prompt: PromptSettings,
  ) {
    super(drawing, prompt);
  }

  protected override attach(): void {
    const { records, prompt } = this;
    this.attachedCount = Math.min(records.length, prompt.countInSight());
    this.element.replaceChildren(...this.partsFrom(0, this.attachedCount));
    if (this.attachedCount < records.length) prompt.later(() => this.complete());
  }

  /** A row that is still missing is drawn when its line is needed. */
  override lineOf(row: number): HTMLTableRowElement | undefined {
    if (row >= this.attachedCount) this.complete();
    return super.lineOf(row);
  }

  override openBody(row: number): HTMLElement | undefined {
    this.complete();
    return super.openBody(row);
  }

  override insert(position: number, records: Row[]): void {
    this.complete();
    super.insert(position, records);
    this.attachedCount = this.count;
  }

  override remove(position: number): void {
    this.complete();
    super.remove(position);
    this.attachedCount = this.count;
  }

  private complete(): void {
    const { attachedCount, count } = this;
    if (attachedCount >= count) return;
    this.attachedCount = count;
    this.element.append(...this.partsFrom(attachedCount, count - attachedCount));
  }
}
