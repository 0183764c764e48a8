import { cellsBeside, readCell } from '../../grid/cells';
import { type GridModel, splitId } from '../../grid/recording';

declare global {
  /** Records a cell that the user has not changed by hand. */
  function updateServiceLogModelData(
    cell: Element,
    value: unknown,
    model: GridModel,
    id?: string | null,
  ): void;
}

/** A save sends whole rows, so the first change of a row brings all its cells. */
const rowOf = (cell: Element) =>
  Object.fromEntries(
    cellsBeside(cell).map((other) => [
      splitId(other.getAttribute('data-pk-id'))[1],
      readCell(other),
    ]),
  );

globalThis.updateServiceLogModelData = (cell, value, model, id) => {
  const [rowId, column] = splitId(id || cell.getAttribute('data-pk-id'));
  model[rowId] = {
    ...(model[rowId] ?? rowOf(cell)),
    dataModified: true,
    [column]: value ?? readCell(cell),
  };
};
