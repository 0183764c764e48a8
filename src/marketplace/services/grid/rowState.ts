import { serviceStore } from '../serviceStore';
import { cellsBeside, columnOf, readCell, setCellOpen } from './cells';

/** Opens and closes the cells that name a switch of their row in `data-opened-by`. */
export function followSwitches(cells: Iterable<Element>): void {
  for (const cell of cells) {
    const switchColumn = cell.getAttribute('data-opened-by');
    if (!switchColumn) continue;
    const control = cellsBeside(cell).find((other) => columnOf(other) === switchColumn);
    if (control) setCellOpen(cell, readCell(control) === true);
  }
}

/** Each drop-down of clauses remembers the clause that it shows, and the store counts them. */
export function countClauses(cells: Iterable<Element>): void {
  const clauseCells = [...cells].filter((cell) => cell.hasAttribute('data-attrib-val'));
  if (!clauseCells.length) return;
  const counts: Record<string, number> = {};
  for (const cell of clauseCells) {
    const clause = String(readCell(cell));
    cell.setAttribute('data-attrib-val', clause);
    if (clause) counts[clause] = (counts[clause] ?? 0) + 1;
  }
  serviceStore.SLA = counts;
}
