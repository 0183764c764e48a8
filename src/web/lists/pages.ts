import { leaving } from '#core/leaving/leaving';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import { showFromTop } from '#kit/document/page/showFromTop';
import type { WebView } from '../views/shared/webView';
import './pageBar/plugin';

/** A view that shows one page of its records at a time. Business code reads these members. */
export interface PagedView extends Pick<WebView, 'elem' | 'getCmp' | 'store'> {
  perPage: number;
  /** The number of records on all pages. */
  count: number;
  /** Counts from 1. */
  currentPage: number;
  /** The id of the element that holds the page bar. */
  paginationId: string;
  /** Undefined while there is no page bar. */
  paginationSelector?: JQuery;
  /** True after the user has chosen a page on the bar, which then marks it already. */
  paginationTriggered: boolean;
  /** The page bar calls this. */
  handlePaginationClick(page: number, click?: JQuery.TriggeredEvent): void;
  reloadData(): void;
}

export function turnToPage(view: PagedView, page: number): void {
  const { perPage } = view;
  view.paginationTriggered = true;
  view.currentPage = page;
  view.store?.updateParams({ start: Math.abs((page - 1) * perPage), limit: perPage });
  view.reloadData();
  showFromTop(view.elem);
}

/**
 * Turns to the page that was chosen on the bar. A user who has entered something into the records is asked before, and
 * the bar marks the page on show until they agree. Code turns pages at once.
 */
export function choosePage(view: PagedView, page: number, click?: JQuery.TriggeredEvent): void {
  const turn = () => {
    view.paginationSelector?.wuxPagination('drawPage', page);
    turnToPage(view, page);
  };
  const isOwnStep = click?.originalEvent?.isTrusted === true;
  if (leaving.isHeldBack(turn, view.getCmp() as Element, isOwnStep)) keepPage(view);
  else turnToPage(view, page);
}

export function paginateTable(view: PagedView): void {
  const { count, perPage, currentPage, handlePaginationClick } = view;
  const host = $(controlsIn(view.elem, `#${CSS.escape(view.paginationId)}`));
  const options = { items: count, itemsOnPage: perPage, currentPage, scope: view };
  view.paginationSelector = host.wuxPagination({ ...options, handlePaginationClick });
}

/** Reads which page is on show from the store, which knows it also after a failed request. */
function readPage(view: PagedView): number {
  const start = Number(view.store?.params.start) || 0;
  view.currentPage = Math.floor(start / view.perPage) + 1;
  return start;
}

/**
 * Reads the counts of an answer, and keeps the page bar in step with them. Returns false for a page beyond the end,
 * and asks for the last one then: the records may have become fewer.
 */
export function takePage(view: PagedView): boolean {
  const { perPage, paginationSelector } = view;
  const start = readPage(view);
  view.count = Number(view.store?.getTotalCount()) || 0;
  const { count } = view;
  if (count > 0 && start >= count) {
    turnToPage(view, Math.ceil(count / perPage));
    return false;
  }
  const isInStep =
    view.paginationTriggered && paginationSelector?.wuxPagination('getItemsCount') === count;
  view.paginationTriggered = false;
  if (count <= perPage) {
    paginationSelector?.wuxPagination('destroy');
    view.paginationSelector = undefined;
  } else if (!isInStep) {
    paginateTable(view);
  }
  return true;
}

/** After a failed request the bar marks the page that is still on show. */
export function keepPage(view: PagedView): void {
  readPage(view);
  view.paginationTriggered = false;
  view.paginationSelector?.wuxPagination('drawPage', view.currentPage);
}
