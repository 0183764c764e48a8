import { htmlDecode, htmlEncode } from '#core/values/texts';
import { serviceStore } from '../serviceStore';
import { canEditCycle, type Side } from '../sides';
import {
  type Attributes,
  asMarkup,
  element,
  gridCell,
  inputMarkup,
  switchMarkup,
} from './cellMarkup';
import {
  type CellKind,
  cellKind,
  isColumnOpen,
  type LogValues,
  openingSwitch,
  shownValue,
} from './logColumns';

const sides = ['Seller', 'Consignee'] as const;

const canEdit = (side: Side) => canEditCycle(side, serviceStore.AggCycleActiveStatus);

/** Returns whether the consignee can edit a column of a log row. */
export const checkLogSheetColEnabled = (columnId: unknown, approved: unknown): boolean =>
  canEdit('Consignee') &&
  isColumnOpen('Consignee', String(columnId), { entered: undefined, approved });

/** A clause that is no longer in the contract stays among the options, or the next save would remove it. */
function clauseOptions(chosen: string): string {
  const clauses = (serviceStore.sla_clauses ?? []).map(({ id, name }) => ({
    id: String(id),
    name: htmlDecode(name),
  }));
  if (chosen && !clauses.some(({ id }) => id === chosen))
    clauses.push({ id: chosen, name: chosen });
  return [{ id: '-1', name: '--' }, ...clauses]
    .map(({ id, name }) =>
      element('option', { value: id, selected: id === chosen }, htmlEncode(name)),
    )
    .join('');
}

function drawCell(cell: Attributes, kind: CellKind, columnId: string, shown: string): string {
  const typed = { ...cell, 'data-item-type': kind, defaultValue: shown };
  switch (kind) {
    case 'checkbox':
      return switchMarkup({ ...cell, defaultValue: shown }, shown);
    case 'dropdown': {
      const chosen = shown === '-1' ? '' : shown;
      const marks = { 'data-item-id': columnId, 'data-attrib-val': chosen };
      return element('select', { ...typed, ...marks }, clauseOptions(chosen));
    }
    case 'label':
      // The grid reads this text back, so a browser must not translate it.
      return element('span', { ...typed, translate: 'no' }, htmlEncode(shown));
    case 'FLOAT':
      return inputMarkup({ ...cell, vtype: kind }, shown, columnId);
    case 'text':
      return inputMarkup(cell, shown, columnId);
    default:
      return element('div', { ...typed, dtpicker: true });
  }
}

/** Draws one cell of the log diary. The template's flag only closes the consignee's own cells. */
export function checkInputType(
  _status: unknown,
  rowId: unknown,
  columnId: string,
  cellValue: unknown,
  entered: unknown,
  approved: unknown,
  isReadOnly: unknown,
  side: Side,
) {
  const values: LogValues = { entered, approved };
  const bothValues = sides.map((one) => shownValue(one, columnId, values));
  const shown = side === 'Seller' ? bothValues[0] : cellValue;
  const isOpen = side === 'Seller' ? isColumnOpen(side, columnId, values) : isReadOnly !== true;
  const cell = {
    ...gridCell(rowId, columnId, columnId, !(canEdit(side) && isOpen)),
    'data-opened-by': canEdit(side) ? openingSwitch(side, columnId) : undefined,
  };
  const kind = cellKind(columnId, [shown, ...bothValues]);
  return asMarkup(drawCell(cell, kind, columnId, htmlDecode(shown)));
}
