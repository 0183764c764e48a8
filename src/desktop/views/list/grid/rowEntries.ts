import { askAboutRows } from '#kit/leaving/askAboutRows';
import type { Entry } from '#kit/leaving/entries';
import { editorClass } from '../../../toolkit/grid/cellEditing';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import { barButtons } from '../../barButtons';
import type { GridStore } from '../store/gridStore';

/** The class of a list in an open row of another one. */
export const nestedClass = 'ag-inner-grid-wrap-final';

/**
 * Has the user asked before they lose what they have entered into the rows: by the fields that the template of a column
 * draws, or by the editor of a cell, which writes it into the record and goes. A nested list does this for its own rows.
 */
export function askAboutEdits(grid: GridPanel & { store: GridStore }): void {
  const recordIn = (row: number | false) => (row === false ? undefined : grid.store.getAt(row));
  const followRecord = (row: number): Entry => {
    const record = recordIn(row);
    return () => record !== undefined && grid.store.changedRows().includes(record);
  };
  const isNested = grid.element.matches(`.${nestedClass}`);
  const note = askAboutRows(grid, {
    area: grid.element,
    fields: `tbody td :is(input, select, textarea)${isNested ? '' : `:not(.${nestedClass} *)`}`,
    buttons: `${barButtons}, tbody td button:not(.x-action-col-icon)`,
    follow: (field) =>
      field.closest(`.${editorClass}`)
        ? followRecord(Number(grid.view.rowOf(field)))
        : () => field.isConnected,
    // A button in the row of another nested list sends nothing of this one.
    rowAt: (element) =>
      recordIn(grid.view.rowOf(element)) ?? element.closest('.vq-grid tbody tr') ?? undefined,
  });
  // The user may also choose a value from the list of an editor.
  grid.on('celledit', (_grid, row: number) => note(followRecord(row), recordIn(row)));
}
