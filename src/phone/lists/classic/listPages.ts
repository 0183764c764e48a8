/*
 * Holds the page, the range of records and the order of a list, and turns them into the fields of
 * a request. A page chosen with keepPage counts for one call of prepareParams; otherwise the page
 * comes from the request's own fields or falls back to the first. Changes go into actionParams,
 * while keepParams stores a copy to which putBackPage can return.
 */
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { listColumns } from '#kit/lists/columns';
import type { ListFilters } from '#kit/lists/filters/filterState';
import { addFilters } from '#kit/lists/filters/requestFields';
import { listRequest } from '#kit/lists/listRequest';
import {
  type ActionParams,
  type PageSizes,
  pageNumbers,
  pageRange,
  pageSizes,
} from '#kit/lists/paging';
import { defaultSort, type SortDirection, sortedBy, unsorted } from '#kit/lists/sorting';
import type { ListView } from './listView';

/** Decides what the next request of a table list asks for. */
export abstract class ListPages implements PageSizes {
  readonly ptScope: ListView;
  readonly perPage: number;
  readonly initialRecords: number;
  actionParams: ActionParams;
  /** Of the last answer. */
  pages = 0;
  /** For the next request, which otherwise goes back to the first page. */
  selectedPageNumber = 1;
  maintainPageNumber = false;
  /** What fits the records on the screen. */
  private shownParams: ActionParams;

  /**
   * A field of a subclass gets its value only after this constructor has run, so the constructor
   * must not read it.
   */
  abstract readonly filterClass: ListFilters;

  constructor({ scope }: { scope: ListView }) {
    this.ptScope = scope;
    const { perPage, initialRecords } = pageSizes(scope.listViewMD);
    // Both sizes must be set before pageRange below receives this object as its source of page
    // sizes.
    this.perPage = perPage;
    this.initialRecords = initialRecords;
    this.actionParams = {
      ...defaultSort(listColumns(scope.md)),
      ...{ currentPage: 1, previousPage: 1, nextPage: 2 },
      ...pageRange(1, this),
    };
    this.shownParams = this.actionParams;
  }

  /**
   * A copy is needed, because paging and sorting change actionParams in place.
   */
  protected keepParams(): void {
    this.shownParams = { ...this.actionParams };
  }

  /** For a load that has failed. */
  putBackPage(): void {
    this.actionParams = { ...this.shownParams };
  }

  keepPage(page: number): void {
    this.selectedPageNumber = page;
    this.maintainPageNumber = true;
  }

  /** False for a page that the list does not have. */
  updatePagenationParams(given: number | string): false | undefined {
    const page = Number.parseInt(String(given), 10);
    // Text without a leading number becomes NaN, which this form of the comparison rejects
    // together with zero and negative pages. While pages is still 0 there is no upper limit, so
    // page 7 is accepted.
    if (!(page > 0) || (this.pages && page > this.pages)) return false;
    Object.assign(this.actionParams, pageNumbers(page), pageRange(page, this));
    return undefined;
  }

  prepareParams(): RequestParams {
    const { widgetId, viewMd, viewConf, workspaceID } = this.ptScope;
    const fields = { WORKSPACE_ID: workspaceID, forceCallbacks: 'true' };
    const filters = this.filterClass;
    const request = listRequest({ widgetId, viewMd, viewConf, filters, fields });
    if (!this.maintainPageNumber) {
      const { currentPage } = request;
      this.selectedPageNumber = isEmpty(currentPage) ? 1 : Number(currentPage);
    }
    this.maintainPageNumber = false;
    this.updatePagenationParams(this.selectedPageNumber);
    const { colID: sort, sortDir: dir, start, limit } = this.actionParams;
    // These replace fields of the same name in the request, so the range has to be computed for
    // the selected page first.
    Object.assign(request, { start, limit, sort, dir, currentPage: this.selectedPageNumber });
    addFilters(request, filters);
    return request;
  }

  /** Asks for the page that a control of the pager stands for. */
  showPage(page: number): void {
    const { ptScope, pages: totalPage, perPage: recordsPerPage } = this;
    if (ptScope.isLoading) return;
    // Without this mark, prepareParams would take the page from the request's fields instead of
    // the one asked for here.
    this.keepPage(page);
    ptScope.doAjax(this.prepareParams());
    const widgetId = ptScope.widgetID;
    const change = { pageNo: page, widgetId, totalPage, recordsPerPage };
    ptScope.viewConf.raiseEvent(VWEC.PAGE_CHANGE, change);
  }

  sortBy(columnId: string, direction: SortDirection): void {
    // The order is changed first, so that a request prepared during the refresh already contains
    // it.
    Object.assign(this.actionParams, sortedBy(columnId, direction));
    this.ptScope.refresh();
  }

  endSort(): void {
    Object.assign(this.actionParams, unsorted);
    this.ptScope.refresh();
  }
}
