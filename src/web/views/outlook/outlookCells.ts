/*
 * Builds the cells of the outlook table by taking the ordinary cell for a value and adding
 * attributes and signs to it.
 */
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { valueCell } from '../../lists/table/tableCells';
import type { TableColumn } from '../../lists/table/tableColumns';
import { dataTypes } from '../../widgets/dataTypes/dataTypes';

const badges = new Map<unknown, string>([
  ['SO', 'icon01'],
  ['SP', 'icon01 icon01-grey'],
  ['SU', 'icon01 icon01-red'],
]);

function badgeOf(rating: unknown): Node[] {
  const className = badges.get(rating);
  // A rating SU becomes a span with the red icon around the text SU. A code that is not in the map
  // gives no nodes.
  return className
    ? [element('span', { class: className }, element('em', {}, String(rating)))]
    : [];
}

/** Makes a cell of an outlook. Three columns show signs beside or in place of their values. */
export function outlookCell(
  column: TableColumn,
  record: StoreRecord,
  position: number,
): HTMLTableCellElement {
  const cell = valueCell(column, record, position);
  // A cell with links stays as valueCell made it, without the attributes below.
  if (column.hasLinks) return cell;
  cell.id = `td_${position}`;
  cell.classList.add('col-left');
  cell.setAttribute('type', dataTypes.getColumnTypeMap()[column.type ?? ''] ?? '');
  cell.dataset.isFormatted = 'true';
  if (column.id === 'RATINGS_PREV' || column.id === 'RATINGS_CURR') {
    // Replaces the plain value, so an unknown rating leaves the cell empty, whereas a price target
    // keeps its value before the sign.
    cell.replaceChildren(...badgeOf(record[column.id]));
  } else if (column.id === 'PRICE_TGT_CURR') {
    cell.append(element('span', { class: 'sign', title: 'up' }));
  }
  return cell;
}
