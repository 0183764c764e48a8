import { serviceStore } from '../serviceStore';
import { cellsBeside, columnOf, readCell, setCellOpen } from './cells';

/** Opens or closes the cells that depend on a switch of their row, which `data-opened-by` names. */
export function followSwitches(cells: Iterable<Element>): void {
  for (const cell of cells) {
    const switchColumn = cell.getAttribute('data-opened-by');
    if (!switchColumn) continue;
    const control = cellsBeside(cell).find((other) => columnOf(other) === switchColumn);
    if (control) setCellOpen(cell, readCell(control) === true);
  }
}

/** Writes the current clause onto each drop-down, and counts the clauses in the store. */
export function countClauses(cells: Iterable<Element>): void {
  const clauseCells = [...cells].filter((cell) => cell.hasAttribute('data-attrib-val'));
  if (!clauseCells.length) return;
  const counts: Record<string, number> = Object.create(null);
  for (const cell of clauseCells) {
    const clause = String(readCell(cell));
    cell.setAttribute('data-attrib-val', clause);
    if (clause) counts[clause] = (counts[clause] ?? 0) + 1;
  }
  serviceStore.SLA = counts;
}
