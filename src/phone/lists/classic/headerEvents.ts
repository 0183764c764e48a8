import { $ } from '#kit/document/jquery';
import { oppositeDirection, type SortDirection } from '#kit/lists/sorting';
import type { ListRenderer } from './listRenderer';

/** Sorting and paging. */
export function bindHeaderEvents(list: ListRenderer): void {
  const sortOrTurn = (columnId = '', direction?: SortDirection): void =>
    list.sortBy(columnId, direction ?? oppositeDirection(list.actionParams.sortDir));
  const tap = (selector: string, react: (element: HTMLElement) => void) =>
    $(list.parentCont).on('click.classicList', selector, (event) => {
      event.preventDefault();
      react(event.currentTarget);
    });
  tap('[data-action="column-sorter"]', (icon) =>
    sortOrTurn(icon.closest<HTMLElement>('[data-column-linked]')?.dataset.columnLinked),
  );
  tap('[data-action="sortformobile"]', ({ dataset }) => sortOrTurn(dataset.colid));
  tap('[data-item-id="sort-submenu"]', ({ dataset }) =>
    sortOrTurn(dataset.colid, dataset.submenu as SortDirection),
  );
  tap('[data-sort-id]', () => list.endSort());
  tap('li:not(.active, .disabled) > [data-page]', ({ dataset }) =>
    list.showPage(Number(dataset.page)),
  );
}
