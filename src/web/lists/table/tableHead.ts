import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { isNumeric } from '#kit/lists/cells';
import type { TableColumn } from './tableColumns';
import './tableHead.css';

/** Makes the head of a column. The title of a sortable one is a button. */
export function headCell({ id, title, type, isSortable }: TableColumn): HTMLTableCellElement {
  return element(
    'th',
    { scope: 'col', column_id: id, class: isNumeric(type) ? 'is-number' : undefined },
    isSortable ? element('button', { type: 'button', class: 'web-table__sort' }, title) : title,
  );
}

/**
 * Makes the row of heads, and one above it where columns share a title. The other cells stand before and after the
 * heads.
 */
export function headRows(
  columns: TableColumn[],
  before: HTMLTableCellElement[] = [],
  after: HTMLTableCellElement[] = [],
): HTMLTableRowElement[] {
  const heads = columns.map(headCell);
  if (columns.every(({ group }) => group === undefined)) {
    return [element('tr', {}, ...before, ...heads, ...after)];
  }
  const below: HTMLElement[] = [];
  const above = columns.flatMap(({ group }, start) => {
    const head = heads[start] as HTMLTableCellElement;
    if (group === undefined) return head;
    below.push(head);
    if (columns[start - 1]?.group === group) return [];
    const end = columns.findIndex((column, index) => index > start && column.group !== group);
    const colspan = (end < 0 ? columns.length : end) - start;
    return element('th', { scope: 'colgroup', colspan, class: 'web-table__group' }, group);
  });
  for (const cell of [...before, ...above, ...after]) {
    if (cell.scope !== 'colgroup') cell.rowSpan = 2;
  }
  return [element('tr', {}, ...before, ...above, ...after), element('tr', {}, ...below)];
}

/** Makes the head above the boxes that select rows. Its own box selects all of them. */
export const headBoxCell = (): HTMLTableCellElement =>
  element(
    'th',
    { class: 'wux-type-checkbox' },
    element('input', {
      type: 'checkbox',
      'data-chk-all': 'true',
      'aria-label': frameworkText('LBL_SELECT_ALL', 'Select all'),
    }),
  );

const orders = { ASC: 'ascending', DESC: 'descending' } as const;

/** Marks the column by which the records are sorted, according to the fields of their request. */
export function markOrder(head: ParentNode, { sort, dir }: Fields): void {
  for (const cell of head.querySelectorAll('th[column_id]')) {
    const isSorted = cell.getAttribute('column_id') === sort;
    cell.ariaSort = isSorted ? orders[dir === 'DESC' ? 'DESC' : 'ASC'] : null;
  }
}

/** Returns the order that a click on the head asks for: first ascending, then descending. */
export const nextOrder = (cell: Element): keyof typeof orders =>
  cell.ariaSort === orders.ASC ? 'DESC' : 'ASC';
