/*
 * Offers a global function by which a cell's change gets into the grid's model without the user's
 * typing.
 */
import { readCell } from '../../grid/cells';
import { type GridModel, rowOf, splitId } from '../../grid/recording';

declare global {
  /** Records a change that the user hasn't made by hand. */
  function updateServiceLogModelData(
    cell: Element,
    value: unknown,
    model: GridModel,
    id?: string | null,
  ): void;
}

globalThis.updateServiceLogModelData = (cell, value, model, id) => {
  const [rowId, column] = splitId(id || cell.getAttribute('data-pk-id'));
  // Null or undefined means the cell's own content is read; '', 0 and false are recorded as they
  // are.
  model[rowId] = {
    ...(model[rowId] ?? rowOf(cell)),
    dataModified: true,
    [column]: value ?? readCell(cell),
  };
};
