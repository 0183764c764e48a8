import { takeStep } from '#core/leaving/leaving';
import type { SortDirection } from '#kit/lists/sorting';
import type { Grid } from './gridTypes';

/** The user's changes of the columns, by their menu or by dragging a header. */
export class ColumnActions {
  constructor(private readonly grid: Grid) {}

  sort(column: number, direction: SortDirection): void {
    const { dataIndex } = this.grid.getColumnModel().columnAt(column) ?? {};
    this.grid.getStore().sort(dataIndex, direction);
  }

  /** Moves a column to the end of the locked ones, or behind them. Its group goes along. */
  lock(column: number, isLocked: boolean): void {
    const model = this.grid.getColumnModel();
    const groups = model.getGroups();
    const locked = model.columnAt(column);
    const from = groups.findIndex(({ columns }) => locked && columns.includes(locked));
    const moved = groups[from]?.columns ?? [];
    const scrolling = model.columns.slice(model.getLockedCount());
    // At least one column has to stay that scrolls.
    if (isLocked && !scrolling.some((other) => !other.hidden && !moved.includes(other))) return;
    const firstFree = groups.findIndex(({ columns }) => !columns[0]?.locked);
    const count = firstFree < 0 ? groups.length : firstFree;
    const to = isLocked ? count : count - 1;
    const lockAll = () => {
      for (const other of moved) {
        model.setLocked(model.columns.indexOf(other), isLocked, from !== to);
      }
    };
    if (from === to) lockAll();
    else this.move(from, to, lockAll);
  }

  /**
   * The indexes are those of the headers in the upper row. This draws all rows anew, so a user who has entered something
   * there is asked before.
   */
  move(from: number, to: number, prepare = () => {}): void {
    const { grid } = this;
    if (from === to) return;
    const moveNow = () => {
      prepare();
      grid.getColumnModel().moveGroup(from, to);
      grid.fireEvent('columnmove', from, to);
    };
    takeStep(moveNow, grid.element, true);
  }
}
