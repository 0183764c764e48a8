import { $ } from '#kit/document/jquery';
import { type SortOrder, sortClasses, unsortedClass } from '#kit/lists/sorting';

/** Shows the order beside the name of its column. */
export function showSort(list: HTMLElement, { colID, sortClass }: SortOrder): void {
  for (const icon of $(list).find('[data-action="column-sorter"]')) {
    const column = icon.closest<HTMLElement>('th[data-column-linked]')?.dataset.columnLinked;
    icon.classList.remove(...sortClasses);
    icon.classList.add(column === colID && sortClass ? sortClass : unsortedClass);
  }
}

/** Marks the header and the cells of the column by which the list is sorted. */
export function highlightColumn(list: HTMLElement, columnId: string): void {
  $(list)
    .find('th, td')
    .filter((_, { dataset }) => [dataset.columnLinked, dataset.itemId].includes(columnId))
    .addClass('highlight-class');
}
