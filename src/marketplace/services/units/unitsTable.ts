import { publishOperations } from '../../common/publishOperations';
import { isCellOpen, MODEL_DELIM, readCell, setCellOpen } from '../grid/cells';
import { cellsIn, editTable } from '../grid/editedTable';
import type { ColumnChange, EnableInlineEdit } from '../grid/inlineEdit';
import { splitId } from '../grid/recording';
import { serviceStore } from '../serviceStore';
import { NEW_ROW, unitModel } from './unitModel';

declare global {
  /** The latest grid, for scripts of the server. */
  var editableGrid: EnableInlineEdit | undefined;
}

/** Lets the user edit the whole table in an element, including the rows that were added since it was drawn. */
function editUnits({ elem }: { elem: Element }): void {
  const units = elem.querySelector('.zav-units') ?? elem;
  const widgetId = elem.closest('[data-widgetid]')?.getAttribute('data-widgetid') ?? '';
  globalThis.editableGrid = editTable(units, unitModel(), widgetId);
}

export const { callditableGrid } = publishOperations({
  callditableGrid: editUnits,
  getElementValue: readCell,
});

/** Anything entered while the table can't be saved would be lost. */
export function closeUnits(units: Element): void {
  for (const cell of cellsIn(units)) if (isCellOpen(cell)) setCellOpen(cell, false);
}

const labelIn = (row: Element | null) => row?.querySelector('[type="label"]');

const slotOf = (control: Element): string => labelIn(control.closest('tr'))?.textContent ?? '';

/** Adds an empty row for the slot of the control, in which the seller enters the person or vehicle that takes over. */
export function addRow(units: Element, control: Element): void {
  const pattern = units.querySelector('#add_consumable_row_template tr');
  if (!pattern) return;
  const slot = slotOf(control);
  const row = pattern.cloneNode(true) as Element;
  const label = labelIn(row);
  if (label) label.textContent = slot;
  label?.setAttribute('added-slotId', slot);
  serviceStore.pk_id = (serviceStore.pk_id ?? 0) + 1;
  const rowId = `${NEW_ROW}_${serviceStore.pk_id}`;
  for (const cell of row.querySelectorAll('[data-pk-id]')) {
    const [, column] = splitId(cell.getAttribute('data-pk-id'));
    cell.setAttribute('data-pk-id', rowId + MODEL_DELIM + column);
  }
  units.querySelector('.consumable_data_table > tbody')?.append(row);
  callditableGrid({ elem: units });
}

/** Removes the rows that were added for a slot, together with their values. */
function removeAddedRows(units: Element, slot: string): void {
  for (const label of units.querySelectorAll('.consumable_data_table [added-slotId]')) {
    if (label.getAttribute('added-slotId') !== slot) continue;
    delete unitModel()[splitId(label.getAttribute('data-pk-id'))[0]];
    label.closest('tr')?.remove();
  }
  callditableGrid({ elem: units });
}

const activeSwitches = '.consumable_fetchedRow [data-col-id="is_active"]';

/** After the seller has switched a unit on or off, this keeps exactly one active unit in its slot. */
export function followActiveSwitch({ elem, scope, event, setModelData }: ColumnChange): void {
  const units = elem.closest('.zav-units');
  if (!units) return;
  // A new grid shows the recorded values, so the change has to be recorded first.
  setModelData.call(scope, event);
  if (!(elem as HTMLInputElement).checked) {
    addRow(units, elem);
    return;
  }
  const slot = slotOf(elem);
  for (const other of units.querySelectorAll<HTMLInputElement>(activeSwitches)) {
    if (other === elem || !other.checked || slotOf(other) !== slot) continue;
    other.checked = false;
    setModelData.call(scope, { target: other });
  }
  removeAddedRows(units, slot);
}
