import { $ } from '#kit/document/jquery';
import { type SortOrder, sortClasses, unsortedClass } from '#kit/lists/sorting';

const orders = { ASC: 'ascending', DESC: 'descending' } as const;

/** Shows the order beside the name of its column. */
export function showSort(list: HTMLElement, { colID, sortClass, sortDir }: SortOrder): void {
  for (const icon of $(list).find('[data-action="column-sorter"]')) {
    const header = icon.closest<HTMLElement>('th[data-column-linked]');
    const order = header?.dataset.columnLinked === colID ? sortClass : '';
    icon.classList.remove(...sortClasses);
    icon.classList.add(order || unsortedClass);
    if (header) header.ariaSort = order ? orders[sortDir === 'DESC' ? 'DESC' : 'ASC'] : null;
  }
}

/** Marks the header and the cells of the column by which the list is sorted. */
export function highlightColumn(list: HTMLElement, columnId: string): void {
  $(list)
    .find('th, td')
    .filter((_, { dataset }) => [dataset.columnLinked, dataset.itemId].includes(columnId))
    .addClass('highlight-class');
}
