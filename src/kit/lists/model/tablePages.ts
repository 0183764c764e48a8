import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ActionParams } from '../paging';
import { pageNumbers, pageRange } from '../paging';
import type { SortOrder } from '../sorting';
import type { ListModel, ListPage } from './listModel';

/**
 * Turns the pages of a classic list. Its page and its order change at once, and are restored if the
 * load fails.
 */
export class TablePages {
  /** The number of pages in the last answer, or 0 before the first one. */
  pages = 0;
  selectedPageNumber = 1;
  /** Unless this is set, the next request returns to the first page. */
  maintainPageNumber = false;
  /** The page and the order of the records on the screen. */
  private shownPaging: ActionParams;

  constructor(private readonly model: ListModel) {
    this.shownPaging = model.paging;
  }

  /** Shows the records of a page. If the server does not count them, it has sent all of them. */
  show(page: ListPage): void {
    const { model } = this;
    model.show({ ...page, total: page.total || page.records.length });
    this.pages = model.pages;
    this.shownPaging = model.paging;
  }

  putBack(): void {
    this.model.paging = this.shownPaging;
  }

  keepPage(page: number): void {
    this.selectedPageNumber = page;
    this.maintainPageNumber = true;
  }

  setOrder(order: SortOrder): void {
    this.model.paging = { ...this.model.paging, ...order };
  }

  /** Returns false for a page that the list does not have. */
  turnTo(given: number | string): false | undefined {
    const { model } = this;
    const page = Number.parseInt(String(given), 10);
    if (!(page > 0) || (this.pages && page > this.pages)) return false;
    model.paging = { ...model.paging, ...pageNumbers(page), ...pageRange(page, model.settings) };
    return undefined;
  }

  /** Business code may name a page in the request, unless the user has chosen one. */
  request(): RequestParams {
    const WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId();
    return this.model.request({ WORKSPACE_ID, forceCallbacks: 'true' }, (request) => {
      if (!this.maintainPageNumber) {
        const { currentPage } = request;
        this.selectedPageNumber = isEmpty(currentPage) ? 1 : Number(currentPage);
      }
      this.maintainPageNumber = false;
      this.turnTo(this.selectedPageNumber);
      const { colID: sort, sortDir: dir, start, limit } = this.model.paging;
      Object.assign(request, { start, limit, sort, dir, currentPage: this.selectedPageNumber });
    });
  }
}
