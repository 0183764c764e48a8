import type { Owner } from '#core/components/lifetime';
import { isEmpty } from '#core/values/kinds';
import { listen } from '#kit/document/listen';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { WebView } from '../../views/shared/webView';
import { nextOrder } from './tableHead';

export interface ColumnOrder {
  /** Counts from 0 among the visible columns of the metadata. */
  index: number;
  sortOrder?: 'ASC' | 'DESC';
}

interface SortedView extends Pick<WebView, 'md' | 'store'> {
  reloadData(): void;
}

/** Asks for the first page in the new order. */
export function sortBy(view: SortedView, { index, sortOrder }: ColumnOrder): void {
  const sort = view.md.getColumnNameByIndex(index);
  if (isEmpty(sort)) return;
  view.store?.updateParams({ sort, dir: sortOrder || 'ASC', start: 0 });
  view.reloadData();
}

/**
 * A click on the title of a column sorts by it. The next click reverses the order. A user who has entered something into
 * the records is asked before.
 */
export function listenToHead(
  view: Owner & Pick<WebView, 'getCmp' | 'md'>,
  table: Element,
  sort: (head: Element, order: ColumnOrder) => void,
): void {
  listen(view, table, 'click', '.web-table__sort', (event) => {
    const { currentTarget } = event;
    const head = currentTarget.closest('th');
    const index = view.md
      .getVisibleColumns()
      .findIndex(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === head.getAttribute('column_id'));
    const order = { index, sortOrder: nextOrder(head) };
    replaceRows(event.originalEvent, view.getCmp() as Element, () => sort(head, order));
  });
}
