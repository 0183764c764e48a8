import { readCell, resetCell, writeCell } from '../../grid/cells';
import { cellsIn } from '../../grid/editedTable';
import { type GridModel, splitId } from '../../grid/recording';
import type { LogRow } from '../../requests/records';
import type { Side } from '../../sides';

/** What the server has stored, as a diary has drawn it last. */
interface Drawn {
  /** By the ids of the rows. */
  versions: Map<string, unknown>;
  /** By the ids of the cells. */
  values: Map<string, string | null>;
}

const emptyDiary = (): Drawn => ({ versions: new Map(), values: new Map() });

const drawn: Record<Side, Drawn> = { Seller: emptyDiary(), Consignee: emptyDiary() };

/** Returns a value as the cell shows it. */
function shownAs(cell: Element, value: string | null): unknown {
  if (value === null) resetCell(cell);
  else writeCell(cell, value);
  return readCell(cell);
}

/**
 * Takes over what was saved elsewhere into the rows that the user has changed here, since a save sends whole rows. The
 * cells that the user has changed stay. Returns whether a row has changed, and has to be shown again.
 */
export function takeNewerRows(
  side: Side,
  table: Element,
  rows: LogRow[],
  model: GridModel,
): boolean {
  const { versions, values } = drawn[side];
  let hasNewer = false;
  for (const cell of cellsIn(table)) {
    const id = cell.getAttribute('data-pk-id') ?? '';
    const [rowId, column] = splitId(id);
    const entry = model[rowId];
    const stored = cell.getAttribute('defaultValue');
    const earlier = values.get(id);
    values.set(id, stored);
    if (!entry || earlier === undefined || earlier === stored) continue;
    hasNewer = true;
    if (entry[column] === shownAs(cell, earlier)) entry[column] = shownAs(cell, stored);
  }
  for (const { service_log_id, VERSION } of rows) versions.set(String(service_log_id), VERSION);
  return hasNewer;
}

/** Adds the versions of the rows on which the user's changes are based. */
export const withVersions = (side: Side, updates: Record<string, unknown>[]) =>
  updates.map((update) => {
    const VERSION = drawn[side].versions.get(String(update.service_log_id));
    return VERSION ? { ...update, VERSION } : update;
  });
