import type { Emitter } from '../base/emitter';
import { edgeClass, menuButtonClass } from './gridHeader';
import type { Grid } from './gridTypes';

const names = ['mousedown', 'click', 'dblclick', 'contextmenu'] as const;

/** Says whether an element stands in this table itself, not in a grid inside of one of its rows. */
export const isOwn = (table: HTMLElement, { target }: Event): boolean =>
  (target as Element).closest('table.vq-grid') === table;

/** Raises the grid's events of headers, rows and cells. One listener for each serves the whole table. */
export function followPresses(
  owner: Emitter,
  grid: Grid,
  table: HTMLElement,
  openMenu: (column: number, button: HTMLElement) => void,
): void {
  const view = grid.getView();

  function pressHeader(column: number, event: MouseEvent): void {
    const target = event.target as Element;
    // There the user changes the width.
    if (target.matches(`.${edgeClass}`)) return;
    const button = target.closest<HTMLElement>(`.${menuButtonClass}`);
    if (button) openMenu(column, button);
    else if (grid.fireEvent('headerclick', grid, column, event)) view.onHeaderClick(column);
  }

  /** The key that opens menus presses the row that has the focus, and none of its cells. */
  function pressRow(name: string, row: number, column: number | false, event: MouseEvent): void {
    const pressed = column === false ? undefined : grid.getColumnModel().columnAt(column);
    if (pressed?.processEvent(name, event, grid, row, Number(column)) === false) return;
    // Business code hears of the cell first, in every binding.
    if (pressed) grid.fireEvent(`cell${name}`, grid, row, column, event);
    grid.fireEvent(`row${name}`, grid, row, event);
  }

  for (const name of names) {
    owner.listen(table, name, (event) => {
      if (!isOwn(table, event)) return;
      if (name === 'contextmenu') grid.fireEvent(name, event);
      const target = event.target as Element;
      const column = view.columnOf(target);
      const row = view.rowOf(target);
      if (row !== false) pressRow(name, row, column, event);
      else if (column !== false && name === 'click') pressHeader(column, event);
    });
  }
}
