import type { SortDirection } from '#kit/lists/sorting';
import type { Grid } from './gridTypes';

/** Carries out what the user does with the columns, from their menu or by dragging a header. */
export class ColumnActions {
  constructor(private readonly grid: Grid) {}

  sort(column: number, direction: SortDirection): void {
    const { dataIndex } = this.grid.getColumnModel().columnAt(column) ?? {};
    this.grid.getStore().sort(dataIndex, direction);
  }

  /** Puts a column after the locked ones, or takes it out of them to their end. */
  lock(column: number, isLocked: boolean): void {
    const model = this.grid.getColumnModel();
    const count = model.getLockedCount();
    // One column has to scroll.
    if (isLocked && model.count(true) <= count + 1) return;
    const place = isLocked ? count : count - 1;
    model.setLocked(column, isLocked, place !== column);
    this.move(column, place);
  }

  move(from: number, to: number): void {
    if (from === to) return;
    this.grid.getColumnModel().moveColumn(from, to);
    this.grid.fireEvent('columnmove', from, to);
  }
}
