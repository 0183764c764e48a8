import { isSecondTap } from '#core/events/secondTap';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { controlAt } from '#kit/document/markup/controls';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { Emitter } from '../base/emitter';
import { editorClass } from './cellEditing';
import { edgeClass, menuButtonClass } from './gridHeader';
import type { Grid } from './gridTypes';

const names = ['mousedown', 'click', 'dblclick', 'contextmenu'] as const;

/** Says whether the target of an event belongs to this table itself, and not to a nested grid or an open editor. */
export const isOwn = (table: HTMLElement, { target }: Event): boolean =>
  controlAt(target as Element, `table.vq-grid, .${editorClass}`) === table;

/** Raises the grid's events of headers, rows and cells. One listener for each event serves the whole table. */
export function followPresses(
  owner: Emitter,
  grid: Grid,
  table: HTMLElement,
  openMenu: (column: number, button: HTMLElement) => void,
): void {
  const view = grid.getView();

  function pressHeader(column: number, event: MouseEvent): void {
    // A hasty second click would reverse the order again.
    if (isSecondTap(event)) return;
    const target = event.target as Element;
    // This is the edge by which the user changes the width.
    if (controlAt(target, `.${edgeClass}`)) return;
    const button = controlAt(target, `.${menuButtonClass}`);
    if (button) openMenu(column, button);
    else if (grid.fireEvent('headerclick', grid, column, event)) {
      const react = () => view.onHeaderClick(column);
      if (grid.getColumnModel().columnAt(column)?.sortable) replaceRows(event, grid.element, react);
      else react();
    }
  }

  /** The key that opens menus raises its event on the row with the focus, so there is no cell. */
  function pressRow(name: string, row: number, column: number | false, event: MouseEvent): void {
    const pressed = column === false ? undefined : grid.getColumnModel().columnAt(column);
    if (pressed?.processEvent(name, event, grid, row, Number(column)) === false) return;
    // In every binding, business code gets the event of the cell first.
    if (pressed) grid.fireEvent(`cell${name}`, grid, row, column, event);
    grid.fireEvent(`row${name}`, grid, row, event);
  }

  // A header takes no focus, so an open editor would not notice that the user has left it, and a sort would drop it.
  const leaveEditor = (event: MouseEvent) => {
    if (isOwn(table, event) && view.rowOf(event.target as Element) === false) grid.editing.stop();
  };
  owner.listen(table, 'mousedown', leaveEditor, { capture: true });

  for (const name of names) {
    owner.listen(
      table,
      name,
      everyTap((event) => {
        if (!isOwn(table, event)) return;
        if (name === 'contextmenu') grid.fireEvent(name, event);
        const target = event.target as Element;
        const column = view.columnOf(target);
        const row = view.rowOf(target);
        if (row !== false) pressRow(name, row, column, event);
        else if (column !== false && name === 'click') pressHeader(column, event);
      }),
    );
  }
}
