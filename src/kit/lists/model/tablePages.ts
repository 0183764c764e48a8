import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ActionParams } from '../paging';
import { pageNumbers, pageRange } from '../paging';
import type { SortOrder } from '../sorting';
import type { ListModel, ListPage } from './listModel';

/** Moves a classic list. Its page and its order change at once, and go back when the load fails. */
export class TablePages {
  /** Counts the pages of the last answer. It is 0 before the first one. */
  pages = 0;
  selectedPageNumber = 1;
  /** Without this mark the next request goes back to the first page. */
  maintainPageNumber = false;
  /** The records on the screen belong to this page and order. */
  private shownPlace: ActionParams;

  constructor(private readonly model: ListModel) {
    this.shownPlace = model.place;
  }

  /** Makes a page the one on the screen. A server that counts nothing has sent all records. */
  show(page: ListPage): void {
    const { model } = this;
    model.show({ ...page, total: page.total || page.records.length });
    this.pages = model.pages;
    this.shownPlace = model.place;
  }

  putBack(): void {
    this.model.place = this.shownPlace;
  }

  /** The list may have become shorter since the user left this page. */
  isBeyond({ total }: ListPage): boolean {
    return total > 0 && this.model.place.start >= total;
  }

  keepPage(page: number): void {
    this.selectedPageNumber = page;
    this.maintainPageNumber = true;
  }

  setOrder(order: SortOrder): void {
    this.model.place = { ...this.model.place, ...order };
  }

  /** Returns false for a page that the list does not have. */
  turnTo(given: number | string): false | undefined {
    const { model } = this;
    const page = Number.parseInt(String(given), 10);
    if (!(page > 0) || (this.pages && page > this.pages)) return false;
    model.place = { ...model.place, ...pageNumbers(page), ...pageRange(page, model.settings) };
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
      const { colID: sort, sortDir: dir, start, limit } = this.model.place;
      Object.assign(request, { start, limit, sort, dir, currentPage: this.selectedPageNumber });
    });
  }
}
