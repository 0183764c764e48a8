import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, listValueIn, totalOf, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isObject } from '#core/values/kinds';
import type { WebView } from './webView';

interface RecordsConfig {
  request: RequestParams;
  /** The metadata may hold a text. */
  pageSize: number | string;
  /** Draws the records of each answer. */
  show(records: StoreRecord[], additionalData?: Fields): void;
  /** Runs when an answer didn't come, and the earlier records stay on show. */
  fail?(): void;
}

/** Knows how many records there are also after a page beyond the end, which brings none. */
class PageStore extends Store {
  override processData(answer: unknown): void {
    this.totalAvailableRecords = totalOf(listValueIn(answer));
    super.processData(answer);
  }
}

/** Loads the records of a view, one page in place of the other. */
export class ViewRecords {
  /** Its parameters are the next request, and business code changes them. */
  readonly store: Store;
  private shown: Pick<Store, 'records' | 'totalAvailableRecords'> = { records: [] };
  private shownStart = 0;
  private askedStart = 0;
  private isLoading = false;

  constructor(view: WebView, { request, pageSize, show, fail }: RecordsConfig) {
    this.store = new PageStore({
      params: request,
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      scope: view,
      accumulate: false,
      bufferSize: pageSize,
      listeners: {
        load: (records: StoreRecord[], additionalData?: Fields) => {
          this.shownStart = this.askedStart;
          this.settle();
          show(records, additionalData);
        },
        loadfailed: () => {
          Object.assign(this.store, this.shown);
          this.settle();
          fail?.();
        },
      },
    });
    view.own(() => this.store.destroy());
    this.reload();
  }

  /** Asks for the page on show again, unless somebody has set another start. */
  reload(): void {
    const { records, totalAvailableRecords, params } = this.store;
    // A load that is still on its way has left no records to go back to.
    if (!this.isLoading) this.shown = { records, totalAvailableRecords };
    this.isLoading = true;
    this.askedStart = Number(params.start) || 0;
    this.store.reload();
  }

  /** Other fields mean other records, so the next request asks for their first page. */
  updateParams(fields?: unknown): void {
    if (isObject(fields)) this.store.updateParams({ start: 0, ...fields });
  }

  /** Removes the fields that the given object names, whatever their values are. */
  deleteParams(fields?: unknown): void {
    if (!isObject(fields)) return;
    const { params } = this.store;
    for (const field of Object.keys(fields)) delete params[field];
    params.start = 0;
  }

  /** The store counts on after each load, which would make a plain reload ask for the next page. */
  private settle(): void {
    this.isLoading = false;
    this.store.params.start = this.shownStart;
  }
}
