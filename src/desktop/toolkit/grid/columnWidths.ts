import type { ColumnStyles } from './columnStyles';
import { fitWidths } from './fitWidths';
import type { FittingOptions, Grid } from './gridTypes';

/** Shares out the width of a grid among its columns, until the user chooses a width. */
export class ColumnWidths {
  /** The columns took this width at first. */
  private natural = 0;
  private isChosen = false;

  constructor(
    private readonly grid: Grid,
    private readonly styles: ColumnStyles,
  ) {}

  fit(available: number, options: FittingOptions = {}): void {
    const { fillColumn } = this.grid;
    if (!fillColumn || this.isChosen || available <= 0) return;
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
    this.styles.write(this.grid.getColumnModel(), { column, width });
  }

  resize(column: number, width: number): void {
    this.isChosen = true;
    this.grid.getColumnModel().setWidth(column, width);
    this.grid.fireEvent('columnresize', column, width);
  }
}
