import type { Column } from './column';
import type { ColumnStyles } from './columnStyles';
import { areEven, fitWidths } from './fitWidths';
import type { FittingOptions, Grid, StoredColumn } from './gridTypes';

/** A narrower column would be hard to grasp with the pointer. */
const leastWidth = 25;

/** Shares out the width of a grid among its columns, until the user chooses a width. */
export class ColumnWidths {
  /** The width of all columns together when they were first shown, or the least that they may have. */
  private natural = 0;
  private isChosen = false;

  constructor(
    private readonly grid: Grid,
    private readonly styles: ColumnStyles,
  ) {}

  /** Shares out the width. If the columns keep theirs, the box isn't measured, which would cost a layout. */
  fit(measure: () => number, options: FittingOptions = {}): void {
    const { fillColumn } = this.grid;
    const available = fillColumn && !this.isChosen ? measure() : 0;
    if (available <= 0) return;
    const model = this.grid.getColumnModel();
    const { leastWidth } = options;
    this.natural ||= leastWidth ? leastWidth * model.count(true) : model.getTotalWidth();
    const { natural } = this;
    const widths = fitWidths(model.columns, { ...options, natural, available, fillColumn });
    this.styles.writeOnce(model, () => {
      for (const [column, width] of widths) {
        model.setWidth(model.columns.indexOf(column), width, options.isQuiet);
      }
    });
  }

  /** Takes over stored widths. Even ones are nobody's choice, and may not fit the box any more. */
  restore(stored: StoredColumn[]): void {
    const model = this.grid.getColumnModel();
    const widths = stored.map((one) => ({ ...one, fixed: model.columnById(one.id)?.fixed }));
    if (areEven(widths)) return;
    this.isChosen = true;
    for (const { id, width } of widths) model.setWidth(model.getIndexById(id), width, true);
  }

  /** Shows a width while the user drags. */
  preview(column: number, width: number): void {
    this.styles.write(this.grid.getColumnModel(), this.widthsWith(column, width));
  }

  resize(column: number, width: number): void {
    const model = this.grid.getColumnModel();
    // A narrow grid has one column, whose width says nothing about the others.
    this.isChosen ||= !this.grid.getView().isResponsiveGrid;
    for (const [resized, own] of this.widthsWith(column, width)) {
      model.setWidth(model.columns.indexOf(resized), own);
    }
    this.grid.fireEvent('columnresize', column, model.getWidth(column));
  }

  /** When a group gets another width, its columns share the difference. */
  private widthsWith(position: number, width: number): Map<Column, number> {
    const model = this.grid.getColumnModel();
    const column = model.columnAt(position);
    const group = model.getGroups().find(({ columns }) => column && columns.includes(column));
    const shown = group?.columns.filter(({ hidden }) => !hidden) ?? [];
    const share = (width - model.getWidth(position)) / shown.length;
    return new Map(shown.map((other) => [other, Math.max(leastWidth, other.width + share)]));
  }
}
