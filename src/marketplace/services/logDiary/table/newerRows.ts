import { type Versioned, versionOf } from '#core/values/recordVersions';
import { readCell, writeCell } from '../../grid/cells';
import { cellsIn } from '../../grid/editedTable';
import { type GridModel, splitId } from '../../grid/recording';
import type { LogRow } from '../../requests/records';
import type { Side } from '../../sides';

/** What the server had stored of a row when it was drawn last. */
interface StoredRow extends Versioned {
  /** By the ids of the columns. */
  values: Map<string, string>;
}

const storedRows: Record<Side, Map<string, StoredRow>> = {
  Seller: new Map(),
  Consignee: new Map(),
};

/** Returns a value as the cell shows it, since the changes are recorded in this form. */
function shownIn(cell: Element, value: string): unknown {
  writeCell(cell, value);
  return readCell(cell);
}

/**
 * Call this for each drawn table. A save sends whole rows, so a row that the user has changed here takes over what was
 * saved elsewhere. Only the cells that the user has changed stay. Returns whether they have to be shown again.
 */
export function takeNewerRows(
  side: Side,
  table: Element,
  rows: LogRow[],
  model: GridModel,
): boolean {
  let isNewer = false;
  const earlierRows = new Map(storedRows[side]);
  for (const row of rows) {
    storedRows[side].set(String(row.service_log_id), { ...versionOf(row), values: new Map() });
  }
  for (const cell of cellsIn(table)) {
    const stored = cell.getAttribute('defaultValue');
    if (stored === null) continue;
    const [rowId, column] = splitId(cell.getAttribute('data-pk-id'));
    storedRows[side].get(rowId)?.values.set(column, stored);
    const entry = model[rowId];
    const earlier = earlierRows.get(rowId)?.values.get(column);
    if (!entry || earlier === undefined || earlier === stored) continue;
    if (entry[column] === shownIn(cell, earlier)) entry[column] = shownIn(cell, stored);
    isNewer = true;
  }
  return isNewer;
}

/** Adds the versions of the rows from which the user's changes have started. */
export const withVersions = <Update extends { service_log_id?: unknown }>(
  side: Side,
  updates: Update[],
) =>
  updates.map((update) => ({
    ...update,
    ...versionOf(storedRows[side].get(String(update.service_log_id)) ?? {}),
  }));

/** Call this once the rows are saved. What the user has changed since then has started from the saved rows. */
export function forgetRows(side: Side, rowIds: string[]): void {
  for (const rowId of rowIds) storedRows[side].delete(rowId);
}
