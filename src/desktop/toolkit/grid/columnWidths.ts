import type { Column } from './column';
import type { ColumnStyles } from './columnStyles';
import { fitWidths } from './fitWidths';
import type { FittingOptions, Grid } from './gridTypes';

/** A narrower column could hardly be grasped again. */
const leastWidth = 25;

/** Shares out the width of a grid among its columns, until the user chooses a width. */
export class ColumnWidths {
  /** The columns took this width at first. */
  private natural = 0;
  private isChosen = false;

  constructor(
    private readonly grid: Grid,
    private readonly styles: ColumnStyles,
  ) {}

  /** Columns that keep their widths need no measuring, which would cost a layout. */
  fit(measure: () => number, options: FittingOptions = {}): void {
    const { fillColumn } = this.grid;
    const available = fillColumn && !this.isChosen ? measure() : 0;
    if (available <= 0) return;
    const model = this.grid.getColumnModel();
    this.natural ||= model.getTotalWidth();
    const { natural } = this;
    const widths = fitWidths(model.columns, { ...options, natural, available, fillColumn });
    this.styles.writeOnce(model, () => {
      for (const [column, width] of widths) {
        model.setWidth(model.columns.indexOf(column), width, options.isQuiet);
      }
    });
  }

  /** Shows a width for the moment. */
  preview(column: number, width: number): void {
    this.styles.write(this.grid.getColumnModel(), this.widthsWith(column, width));
  }

  resize(column: number, width: number): void {
    const model = this.grid.getColumnModel();
    // The width of the one column in a narrow grid says nothing about the others.
    this.isChosen ||= !this.grid.getView().isResponsiveGrid;
    for (const [resized, own] of this.widthsWith(column, width)) {
      model.setWidth(model.columns.indexOf(resized), own);
    }
    this.grid.fireEvent('columnresize', column, model.getWidth(column));
  }

  /** The columns of a group share what one of them gains or loses. */
  private widthsWith(position: number, width: number): Map<Column, number> {
    const model = this.grid.getColumnModel();
    const column = model.columnAt(position);
    const group = model.getGroups().find(({ columns }) => column && columns.includes(column));
    const shown = group?.columns.filter(({ hidden }) => !hidden) ?? [];
    const share = (width - model.getWidth(position)) / shown.length;
    return new Map(shown.map((other) => [other, Math.max(leastWidth, other.width + share)]));
  }
}
