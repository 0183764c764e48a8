import { cellsBeside, MODEL_DELIM, readCell } from './cells';

/** The values of a changed row, by column. */
export type ModelEntry = Record<string, unknown> & { dataModified?: boolean };

/** The changed rows, by their ids. */
export type GridModel = Record<string, ModelEntry>;

export const splitId = (id: string | null): [rowId: string, column: string] => {
  const [rowId = '', column = ''] = (id ?? '').split(MODEL_DELIM);
  return [rowId, column];
};

/** Reads the whole row of a cell, since a save sends whole rows. */
export const rowOf = (cell: Element): ModelEntry =>
  Object.fromEntries(
    cellsBeside(cell).map((other) => [
      splitId(other.getAttribute('data-pk-id'))[1],
      readCell(other),
    ]),
  );

/**
 * Records a change together with the whole row. Handlers of single columns call it with the grid as `this`.
 */
export function setModelData(
  this: { modelData: GridModel },
  event: { target: unknown },
  value?: unknown,
  id?: string | null,
): void {
  const target = event.target as Element;
  const [rowId, column] = splitId(id || target.getAttribute('data-pk-id'));
  this.modelData[rowId] = {
    ...this.modelData[rowId],
    ...rowOf(target),
    dataModified: true,
    [column]: value || readCell(target),
  };
}
