import { isNumeric } from '#kit/lists/cells';
import { sortClass, sortClasses, unsortedClass } from '#kit/lists/sorting';
import type { TableColumn, TableOrder } from './tableTypes';

const indicatorClass = 'vq-sort-icn';

/** The class of a column's title, by which widgets' scripts find the column. */
const titleClass = (columnId: string): string => `${columnId}-thead`;

/** Amounts stand on the far side, and neither they nor dates break. */
export function valueClass({ type = '' }: TableColumn): string {
  if (isNumeric(type)) return 'text-right';
  return type.startsWith('date') ? 'date-value' : '';
}

/** Makes the header of a column. Its button sorts the rows. */
export function createHeader(column: TableColumn, foldingClass: string): HTMLTableCellElement {
  const header = document.createElement('th');
  header.scope = 'col';
  header.className = `${foldingClass} ${valueClass(column)}`.trim();
  const button = document.createElement('button');
  button.type = 'button';
  const title = document.createElement('span');
  title.className = titleClass(column.id);
  title.textContent = column.title;
  const indicator = document.createElement('span');
  indicator.className = `${indicatorClass} ${unsortedClass}`;
  indicator.ariaHidden = 'true';
  button.append(title, indicator);
  header.append(button);
  return header;
}

/** Shows the order beside the title of its column. */
export function markOrder(
  headers: HTMLTableCellElement[],
  columns: TableColumn[],
  { columnId, direction }: TableOrder,
): void {
  for (const [place, header] of headers.entries()) {
    const isSorted = columns[place]?.id === columnId;
    const indicator = header.querySelector(`.${indicatorClass}, .${indicatorClass}-active`);
    indicator?.classList.remove(...sortClasses);
    indicator?.classList.add(isSorted ? sortClass(direction) : unsortedClass);
    indicator?.classList.toggle(indicatorClass, !isSorted);
    indicator?.classList.toggle(`${indicatorClass}-active`, isSorted);
    header.ariaSort = isSorted ? (direction === 'DESC' ? 'descending' : 'ascending') : null;
  }
}
