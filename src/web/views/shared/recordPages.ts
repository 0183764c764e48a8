import { countRequests } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, listValueIn, totalOf, uniqueColumnPath } from '#core/store/listAnswer';
import { mergeRecord } from '#core/store/recordChanges';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isObject } from '#core/values/kinds';
import { KeptFocus } from '#kit/document/forms/keptFocus';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { listen } from '#kit/document/listen';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { lacksRecords, positive } from '#kit/lists/paging';
import { drawChanges } from '#kit/lists/shownChanges';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { marked } from './recordMarks';
import type { WebView } from './webView';

interface RecordsConfig {
  request: RequestParams;
  /** The metadata may give a text, nothing, or a 0, with which no records would come. */
  pageSize?: number | string;
  /** Draws the records of each answer. */
  show(records: StoreRecord[], additionalData?: Fields): void;
  /** Holds the notice of a failed load. Without it, the view's own element does. */
  place?: Element;
  /** Runs when an answer didn't come, and the earlier records stay on show. */
  fail?(): void;
}

const defaultPageSize = 45;

/** Returns whether an event at a field may change it. A drop-down or a box takes a press or a key, and no text. */
const mayChange = ({ type, key, currentTarget }: JQuery.TriggeredEvent): boolean =>
  currentTarget.matches(':read-write') ? type === 'beforeinput' : key !== 'Tab';

/** Keeps the records on show until others come, since the user may still click on their rows. */
class PageStore extends Store {
  override reload(): void {
    const { records, totalAvailableRecords } = this;
    super.reload();
    Object.assign(this, { records, totalAvailableRecords });
  }

  /** Also a page beyond the end, which brings no records, says how many there are. */
  override processData(answer: unknown): void {
    this.records = [];
    this.totalAvailableRecords = totalOf(listValueIn(answer));
    super.processData(answer);
  }

  /** Business code may give only the fields that change. */
  override mergeRemoteData(given: StoreRecord[], options?: object): void {
    this.changeRemote(mergeRecord, given, options);
  }
}

/** Loads the records of a view page by page. Each page replaces the one before. */
export class RecordPages {
  /** Its parameters go with the next request. Business code may change them. */
  readonly store: Store;
  /** The request that brought the records on show. */
  private shownRequest?: RequestParams;
  private newestRequest: RequestParams = {};
  private isLoading = false;

  constructor(view: WebView, { request, pageSize, place, show, fail }: RecordsConfig) {
    const showNotice = noticeIn(() => place ?? (view.getCmp() as Element));
    const failedLoad = new FailedLoad(view, showNotice, () => this.reload());
    const draw = (records: StoreRecord[], additionalData?: Fields) => {
      const focus = new KeptFocus(view.elem, { selector: 'tr[record_curr]' });
      focus.note();
      show(records, additionalData);
      focus.giveBack();
    };
    this.store = new PageStore({
      params: request,
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      scope: view,
      accumulate: false,
      bufferSize: positive(pageSize) || defaultPageSize,
      listeners: {
        load: (records: StoreRecord[], additionalData?: Fields) => {
          this.isLoading = false;
          failedLoad.end();
          this.shownRequest = this.newestRequest;
          // The store counts on, which would make a plain reload ask for the next page.
          this.store.params.start = this.shownRequest.start;
          draw(records, additionalData);
        },
        postupdate: drawChanges(
          view.whileAlive(() => draw(this.store.records, this.store.additionalData)),
        ),
        loadfailed: () => {
          this.isLoading = false;
          this.takeBack();
          fail?.();
          failedLoad.tell();
        },
      },
    });
    view.own(() => this.store.destroy());
    // The mask over the page only blocks the pointer, and only for a while. What the user enters would go with the
    // records on show.
    const keepRecord = everyTap((event: JQuery.TriggeredEvent) => {
      if (this.isLoading && mayChange(event)) event.preventDefault();
    });
    listen(view, view.elem, 'beforeinput mousedown keydown click', marked.input, keepRecord);
    this.reload();
  }

  /** Asks for the page on show again, unless somebody has set another start. */
  reload(): void {
    const { params } = this.store;
    this.newestRequest = { ...params, start: Number(params.start) || 0 };
    const countBefore = countRequests();
    this.store.reload();
    // Business code may have kept the request back.
    this.isLoading = countRequests() > countBefore;
  }

  /** A view without pages calls this after each answer. */
  askForRest(): void {
    const { store } = this;
    const { start, limit } = store.params;
    const total = Number(store.getTotalCount());
    // Business code may turn pages itself.
    if (Number(start) || !lacksRecords(store.getCount(), total, limit)) return;
    this.updateParams({ limit: total });
    this.reload();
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

  /** The next page has to follow the records on show, in their order and with their filters. */
  private takeBack(): void {
    const { store, shownRequest } = this;
    if (!shownRequest) return;
    for (const field of Object.keys(store.params)) delete store.params[field];
    store.updateParams(shownRequest);
  }
}
