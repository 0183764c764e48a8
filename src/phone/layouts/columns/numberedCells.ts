import { cellAt } from '#kit/layouts/columns';

/** Cells without names, filled by the numbers of the widgets. */
export class NumberedCells {
  constructor(readonly columns: HTMLElement[]) {}

  place(widget: Element, { POSITION }: { POSITION?: string }): void {
    this.columns[cellAt(POSITION, this.columns.length)]?.append(widget);
  }
}
