import { isCellOpen, MODEL_DELIM, setCellOpen } from '../grid/cells';
import { cellsIn, editTable } from '../grid/editedTable';
import type { ColumnChange } from '../grid/inlineEdit';
import { splitId } from '../grid/recording';
import { serviceStore } from '../serviceStore';
import { NEW_ROW, unitModel } from './unitModel';

/** Lets the user edit the whole table, with the rows that were added since it was drawn. */
export const editUnits = (units: Element, widgetId: string): void =>
  editTable(units, unitModel(), widgetId);

/** What the user enters while nothing can be saved would be lost. */
export function closeUnits(units: Element): void {
  for (const cell of cellsIn(units)) if (isCellOpen(cell)) setCellOpen(cell, false);
}

const labelIn = (row: Element | null) => row?.querySelector('[type="label"]');

const slotOf = (control: Element): string => labelIn(control.closest('tr'))?.textContent ?? '';

/** Adds an empty row in which the seller enters who or what takes over the slot of the control's row. */
export function addRow(units: Element, control: Element, widgetId: string): void {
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
  editUnits(units, widgetId);
}

/** Takes away the rows that were added for a slot, together with what was entered in them. */
function removeAddedRows(units: Element, slot: string, widgetId: string): void {
  for (const label of units.querySelectorAll('.consumable_data_table [added-slotId]')) {
    if (label.getAttribute('added-slotId') !== slot) continue;
    delete unitModel()[splitId(label.getAttribute('data-pk-id'))[0]];
    label.closest('tr')?.remove();
  }
  editUnits(units, widgetId);
}

const activeSwitches = '.consumable_fetchedRow [data-col-id="is_active"]';

/** Keeps one active unit in each slot, when the seller has switched a unit on or off. */
export function followActiveSwitch({ elem, scope, event, setModelData }: ColumnChange): void {
  const units = elem.closest('.zav-units');
  if (!units) return;
  // A new grid shows what is recorded, so the change comes first.
  setModelData.call(scope, event);
  if (!(elem as HTMLInputElement).checked) {
    addRow(units, elem, scope.widgetId);
    return;
  }
  const slot = slotOf(elem);
  for (const other of units.querySelectorAll<HTMLInputElement>(activeSwitches)) {
    if (other === elem || !other.checked || slotOf(other) !== slot) continue;
    other.checked = false;
    setModelData.call(scope, { target: other });
  }
  removeAddedRows(units, slot, scope.widgetId);
}
