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
  /** Somebody else has changed a cell that the user has changed, too, and the user doesn't know of it yet. */
  hasUnreadChange?: boolean;
  /** The last save of the row was refused, so the user has read why. */
  isRefused?: boolean;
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
 * Keeps the row's earlier version, so that the server refuses the next save once. Otherwise that save would undo somebody
 * else's change of which the user knows nothing.
 */
function keepVersion(stored: StoredRow, earlier: StoredRow): void {
  stored.hasUnreadChange = true;
  stored.VERSION = earlier.VERSION;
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
    const rowId = String(row.service_log_id);
    const stored: StoredRow = { ...versionOf(row), values: new Map() };
    storedRows[side].set(rowId, stored);
    const earlier = earlierRows.get(rowId);
    if (earlier?.hasUnreadChange && model[rowId]) keepVersion(stored, earlier);
  }
  for (const cell of cellsIn(table)) {
    const stored = cell.getAttribute('defaultValue');
    if (stored === null) continue;
    const [rowId, column] = splitId(cell.getAttribute('data-pk-id'));
    const row = storedRows[side].get(rowId);
    row?.values.set(column, stored);
    const entry = model[rowId];
    const earlierRow = earlierRows.get(rowId);
    const earlier = earlierRow?.values.get(column);
    if (!row || !entry || !earlierRow || earlier === undefined || earlier === stored) continue;
    const newer = shownIn(cell, stored);
    if (entry[column] === shownIn(cell, earlier)) entry[column] = newer;
    else if (entry[column] !== newer && !earlierRow.isRefused) keepVersion(row, earlierRow);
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

/** Call this once the server has refused the rows. The user reads why, and may save them again after their reload. */
export function noteRefusal(side: Side, rowIds: string[]): void {
  for (const rowId of rowIds) {
    const row = storedRows[side].get(rowId);
    if (row) Object.assign(row, { isRefused: true, hasUnreadChange: false });
  }
}

/** Call this once the rows are saved. What the user has changed since then has started from the saved rows. */
export function forgetRows(side: Side, rowIds: string[]): void {
  for (const rowId of rowIds) storedRows[side].delete(rowId);
}
