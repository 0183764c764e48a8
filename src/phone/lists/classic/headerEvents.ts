import { isSecondTap } from '#core/events/secondTap';
import { oppositeDirection, type SortDirection } from '#kit/lists/sorting';
import type { ListRenderer } from './listRenderer';

type SortedList = Pick<
  ListRenderer,
  'ptScope' | 'actionParams' | 'sortBy' | 'endSort' | 'showPage'
>;

/** Lets the user sort the list and turn its pages. */
export function bindHeaderEvents(list: SortedList): void {
  const sortOrTurn = (columnId = '', direction?: SortDirection): void =>
    list.sortBy(columnId, direction ?? oppositeDirection(list.actionParams.sortDir));
  const tap = (
    selector: string,
    react: (element: HTMLElement, event: { detail?: number }) => void,
  ) =>
    list.ptScope.listen('click', selector, (event) => {
      event.preventDefault();
      react(event.currentTarget, event);
    });
  tap('[data-action="column-sorter"]', (icon, event) => {
    // The second of two hasty taps would reverse the order again.
    if (isSecondTap(event)) return;
    sortOrTurn(icon.closest<HTMLElement>('[data-column-linked]')?.dataset.columnLinked);
  });
  tap('[data-action="sortformobile"]', ({ dataset }) => sortOrTurn(dataset.colid));
  tap('[data-item-id="sort-submenu"]', ({ dataset }) =>
    sortOrTurn(dataset.colid, dataset.submenu as SortDirection),
  );
  tap('[data-sort-id]', () => list.endSort());
  tap('li:not(.active, .disabled) > [data-page]', ({ dataset }) =>
    list.showPage(Number(dataset.page)),
  );
}
