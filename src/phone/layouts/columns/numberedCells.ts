import { cellAt } from '#kit/layouts/columns';

/** Cells without names. The position of a widget is the number of its cell. */
export class NumberedCells {
  constructor(readonly columns: HTMLElement[]) {}

  add(widget: Element, { POSITION }: { POSITION?: string }): void {
    this.columns[cellAt(POSITION, this.columns.length)]?.append(widget);
  }
}
