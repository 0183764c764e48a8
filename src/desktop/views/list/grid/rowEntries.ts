import type { Entry } from '#kit/document/entries';
import { guardRows } from '#kit/document/guardRows';
import { editorClass } from '../../../toolkit/grid/cellEditing';
import type { ListGrid } from './listGrid';

/**
 * Has the user asked before they lose what they have entered into the rows: by the fields that the template of a column
 * draws, or by the editor of a cell, which writes it into the record and goes.
 */
export function guardEdits(grid: ListGrid): void {
  const recordIn = (row: number | false) => (row === false ? undefined : grid.store.getAt(row));
  const followRecord = (row: number): Entry => {
    const record = recordIn(row);
    return () => record !== undefined && grid.store.changedRows().includes(record);
  };
  const note = guardRows(grid, {
    area: grid.element,
    fields: 'tbody td :is(input, select, textarea)',
    buttons: '.portal_pos_btn, .portal_neg_btn, tbody td button:not(.x-action-col-icon)',
    follow: (field) =>
      field.closest(`.${editorClass}`)
        ? followRecord(Number(grid.view.rowOf(field)))
        : () => field.isConnected,
    rowAt: (element) => recordIn(grid.view.rowOf(element)),
  });
  // The user may also choose a value from the list of an editor.
  grid.on('celledit', (_grid, row: number) => note(followRecord(row), recordIn(row)));
}
