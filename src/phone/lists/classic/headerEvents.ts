import { everyTap } from '#kit/document/gestures/repeatedTap';
import { replaceRows } from '#kit/leaving/replaceRows';
import { oppositeDirection, type SortDirection } from '#kit/lists/sorting';
import type { ListRenderer } from './listRenderer';

type SortedList = Pick<
  ListRenderer,
  'ptScope' | 'actionParams' | 'sortBy' | 'columnSorting' | 'endSort' | 'showPage'
>;

export interface Tap {
  detail?: number;
  preventDefault(): void;
}

/** Without a direction, the last one is reversed. */
const sortOrTurn = (list: SortedList, columnId = '', direction?: SortDirection): void =>
  list.sortBy(columnId, direction ?? oppositeDirection(list.actionParams.sortDir));

/** Sorts by the column of an icon in the header, or by an entry of the sort menu. */
export function sortByTap(list: SortedList, event: Tap, element: HTMLElement, isEntry: boolean) {
  event.preventDefault();
  const { colid, submenu } = element.dataset;
  const header = element.closest<HTMLElement>('[data-column-linked]');
  if (isEntry) sortOrTurn(list, colid, submenu as SortDirection);
  else sortOrTurn(list, header?.dataset.columnLinked);
}

/** Lets the user sort the list and turn its pages. Either draws other rows. */
export function bindHeaderEvents(list: SortedList): void {
  const { elem } = list.ptScope;
  const tap = (selector: string, react: (element: HTMLElement, event: Tap) => void) =>
    list.ptScope.listen('click', selector, (event) => {
      event.preventDefault();
      const { currentTarget } = event;
      replaceRows(event.originalEvent, elem, () => react(currentTarget, event));
    });
  tap('[data-action="column-sorter"]', (icon, event) => list.columnSorting(event, icon));
  tap('[data-action="sortformobile"]', ({ dataset }) => sortOrTurn(list, dataset.colid));
  tap('[data-item-id="sort-submenu"]', (entry, event) => list.columnSorting(event, entry, true));
  tap('[data-sort-id]', () => list.endSort());
  list.ptScope.listen(
    'click',
    'li:not(.active, .disabled) > [data-page]',
    everyTap((event) => {
      event.preventDefault();
      const { page } = event.currentTarget.dataset;
      replaceRows(event.originalEvent, elem, () => list.showPage(Number(page)));
    }),
  );
}
