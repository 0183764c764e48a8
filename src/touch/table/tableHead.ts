import { element } from '#kit/document/element';
import { isNumeric } from '#kit/lists/cells';
import { sortClass, sortClasses, unsortedClass } from '#kit/lists/sorting';
import type { TableColumn, TableOrder } from './tableTypes';

const indicatorClass = 'vq-sort-icn';

/** The class of a column's title, by which widgets' scripts find the column. */
const titleClass = (columnId: string): string => `${columnId}-thead`;

/** Amounts are aligned to the end, and neither they nor dates wrap. */
export function valueClass({ type = '' }: TableColumn): string {
  if (isNumeric(type)) return 'text-right';
  return type.startsWith('date') ? 'date-value' : '';
}

/** Makes the header of a column. Its button sorts the rows. */
export function createHeader(column: TableColumn, foldingClass: string): HTMLTableCellElement {
  const title = element('span', { class: titleClass(column.id) }, column.title);
  const indicatorClasses = `${indicatorClass} ${unsortedClass}`;
  const indicator = element('span', { class: indicatorClasses, 'aria-hidden': 'true' });
  const button = element('button', { type: 'button' }, title, indicator);
  const headerClass = `${foldingClass} ${valueClass(column)}`.trim();
  return element('th', { scope: 'col', class: headerClass }, button);
}

/** Shows the order beside the title of its column. */
export function markOrder(
  headers: HTMLTableCellElement[],
  columns: TableColumn[],
  { columnId, direction }: TableOrder,
): void {
  for (const [index, header] of headers.entries()) {
    const isSorted = columns[index]?.id === columnId;
    const indicator = header.querySelector(`.${indicatorClass}, .${indicatorClass}-active`);
    indicator?.classList.remove(...sortClasses);
    indicator?.classList.add(isSorted ? sortClass(direction) : unsortedClass);
    indicator?.classList.toggle(indicatorClass, !isSorted);
    indicator?.classList.toggle(`${indicatorClass}-active`, isSorted);
    header.ariaSort = isSorted ? (direction === 'DESC' ? 'descending' : 'ascending') : null;
  }
}
