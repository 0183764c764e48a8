import { type CellParts, dateTypes, readParts, writeParts } from './cellValue';
import { DateCell } from './dateCell';

/** Separates the id of the row from that of the column. */
export const MODEL_DELIM = '|id|';

const dateCells = new WeakMap<Element, DateCell>();

const typeOf = (cell: Element): string => (cell.getAttribute('data-item-type') ?? '').toLowerCase();

export const isDateCell = (cell: Element): boolean => dateTypes.includes(typeOf(cell));

/** Draws the inputs of a date cell, unless an earlier grid has done so. */
export function prepareDateCell(cell: Element): void {
  if (!dateCells.has(cell)) dateCells.set(cell, new DateCell(cell, typeOf(cell)));
}

const partsOf = (cell: Element): CellParts => dateCells.get(cell) ?? (cell as CellParts);

export const readCell = (cell: Element): string | boolean => readParts(typeOf(cell), partsOf(cell));

export function writeCell(cell: Element, value: unknown): void {
  writeParts(typeOf(cell), partsOf(cell), value);
  // What a screen has found wrong was the earlier value.
  if (cell instanceof HTMLInputElement) cell.setCustomValidity('');
}

/** Restores the value that the cell had when it was drawn. */
export function resetCell(cell: Element): void {
  // `defaultValue` as a property means something else than the attribute.
  const drawn = cell.getAttribute('defaultValue');
  if (drawn !== null) writeCell(cell, drawn);
}

export function setCellOpen(cell: Element, isOpen: boolean): void {
  const dateCell = dateCells.get(cell);
  if (dateCell) dateCell.setOpen(isOpen);
  else cell.toggleAttribute('disabled', !isOpen);
  // The frame of a closed switch is disabled too.
  const label = cell.closest<HTMLElement>('.switch');
  if (label) label.style.opacity = isOpen ? '' : '.5';
}

export const isCellOpen = (cell: Element): boolean => !cell.hasAttribute('disabled');

export const columnOf = (cell: Element): string => cell.getAttribute('data-col-id') ?? '';

/** Returns the cells of the element's table row. */
export const cellsBeside = (element: Element): Element[] => [
  ...(element.closest('tr')?.querySelectorAll('[data-monitorChanges]') ?? []),
];

/** Gives a cell the name of its column for screen readers, unless a label already names it. */
export function nameCell(cell: Element, name: string): void {
  for (const control of dateCells.get(cell)?.inputs ?? [cell]) {
    if (!control.matches('input, select, textarea')) continue;
    if (name && !control.hasAttribute('aria-label')) control.setAttribute('aria-label', name);
  }
}
