import type { Owner } from '#core/components/lifetime';
import type { Listener } from '#core/events/observable';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListContent } from '#core/store/listAnswer';
import type { Store } from '#core/store/store';
import type { StoreScope } from '#core/store/storeConfig';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { FailedLoad } from '../../widgets/failedLoad';
import { phoneRequests } from '../../widgets/requests/phoneRequests';
import { viewRequest } from '../../widgets/requests/viewRequest';
import { listColumns } from '../columns';
import type { ListFilters } from '../filters/filterState';
import { addFilters } from '../filters/requestFields';
import { ListLoads } from '../listLoads';
import { listRequest } from '../listRequest';
import type { ListSettings } from '../listSettings';
import { listSettings } from '../listSettings';
import { loadPage } from '../loadPage';
import type { ActionParams } from '../paging';
import { pageCount, pageRange, pageSizes } from '../paging';
import type { SortOrder } from '../sorting';
import { defaultSort, unsorted } from '../sorting';

/** What the model needs of its list. Each store also sets itself there as `store`. */
export interface ListHost extends StoreScope, Pick<Owner, 'own'> {
  md: WidgetMetadata;
  viewConf: WidgetOwner;
  failedLoad?: FailedLoad;
  portlet?: Pick<WidgetFrame, 'dateFilters'>;
  parentPortlet?: Pick<WidgetFrame, 'alterReqParams'>;
  /** Shows the order of the list again after a failed load. */
  showOrder?(): void;
}

export interface ListOptions {
  filters: ListFilters;
  /** Covers the list while it waits. The returned function uncovers it, and learns whether the records stay as they are. */
  cover(text: string): (hasFailed?: boolean) => void;
  /** Returns whether further pages of a store are added to its records. Otherwise they replace them. */
  accumulates?(): boolean;
  /** The list may listen to the other events of its stores. */
  listeners?: Record<string, Listener>;
}

export interface ListPage extends ListContent<StoreRecord> {
  /** The number of records on all pages. */
  total: number;
}

interface LoadSteps {
  /** The records are added to those on the screen. */
  isFurther?: boolean;
  /** May be called twice, first with local records. The later records replace them. */
  answered(page: ListPage): void;
  /** The list has not changed. */
  failed?(): void;
}

/** The server may send no additional data, or instead of them the empty text or null. */
export function listPage(records: StoreRecord[], given?: Fields | '' | null): ListPage {
  const additionalData = given || {};
  return { records, additionalData, total: Number(additionalData.TOTAL_NUM_RECORDS) || 0 };
}

/**
 * Holds the page, the order, the filters, the loads and the records of a list. The rules for moving
 * from page to page differ between the two families of lists, so they are in `PageSteps` and
 * `TablePages`.
 */
export class ListModel {
  readonly filters: ListFilters;
  /** The current page and order. */
  paging: ActionParams;
  /** Holds the records on the screen. */
  records: StoreRecord[] = [];
  additionalData: Fields = {};
  /** The number of records on all pages. */
  total = 0;
  /** A caller of the list has set this size for all pages. It replaces the view's. */
  pageSize?: number;

  /** The filters of the records on the screen. */
  private shownFilters?: ListFilters['filtersAll'];
  private shownDates?: object;
  private readonly loads: ListLoads<Store>;
  private uncover?: ReturnType<ListOptions['cover']>;

  constructor(
    readonly list: ListHost,
    private readonly options: ListOptions,
  ) {
    this.filters = options.filters;
    this.loads = new ListLoads(list.failedLoad);
    this.paging = this.firstPage(this.defaultOrder);
    list.own(() => {
      this.endWait();
      this.loads.end();
    });
  }

  private get view(): ViewMetadata {
    return this.list.md.getViewMD() ?? {};
  }

  /** Business code may change the metadata when records arrive, so it is read at each use. */
  get settings(): ListSettings {
    const { pageSize } = this;
    const settings = listSettings(this.view);
    return pageSize ? { ...settings, perPage: pageSize, initialRecords: pageSize } : settings;
  }

  get defaultOrder(): SortOrder {
    return defaultSort(listColumns(this.list.md));
  }

  get pages(): number {
    return pageCount(this.total, this.settings);
  }

  get hasNextPage(): boolean {
    return pageRange(this.paging.currentPage + 1, this.settings).start < this.total;
  }

  /** Saved views store the order in this form. */
  get sortInfo(): { field: string; direction: string } | undefined {
    const { colID, sortDir } = this.paging;
    return colID === unsorted.colID ? undefined : { field: colID, direction: sortDir };
  }

  get isRunning(): boolean {
    return this.loads.isRunning;
  }

  /** The store of the records on the screen, also while other records are loading. */
  get shownStore(): Store | undefined {
    return this.loads.shown;
  }

  firstPage({ colID, sortDir, sortClass }: SortOrder, pageSize?: number): ActionParams {
    const limit = pageSize ?? pageSizes(this.view).initialRecords;
    const numbers = { currentPage: 1, previousPage: 1, nextPage: 2 };
    return { colID, sortDir, sortClass, ...numbers, start: 0, limit };
  }

  /** Records that are added to those on the screen have to be from the same dates. */
  dates(isFurther?: boolean): object | undefined {
    return isFurther ? this.shownDates : this.list.portlet?.dateFilters;
  }

  /** Returns the fields that all requests of the list have in common. */
  initialRequest(fields: RequestParams): RequestParams {
    const { view: viewMd } = this;
    return viewRequest(phoneRequests.list, { widgetId: this.list.md.WIDGET_ID, viewMd, fields });
  }

  /**
   * Builds a request. Business code changes it first, and then `addPaging` adds the page and the
   * order.
   */
  request(
    fields: RequestParams | undefined,
    addPaging: (request: RequestParams) => void,
  ): RequestParams {
    const { filters, view: viewMd } = this;
    const { md, viewConf, renderer } = this.list;
    const widgetId = md.WIDGET_ID;
    const request = listRequest({ widgetId, viewMd, viewConf, filters, fields, renderer });
    addPaging(request);
    addFilters(request, filters);
    return request;
  }

  load(request: RequestParams, { isFurther, answered, failed }: LoadSteps): void {
    const { list, loads, filters } = this;
    const { filtersAll } = filters;
    const { portlet, parentPortlet, md } = list;
    const dates = this.dates(isFurther);
    Object.assign(request, dates, parentPortlet?.alterReqParams?.call(portlet));
    // A load that replaces another one also takes over its mask.
    this.uncover ??= this.options.cover(`${frameworkText('LOADING')} ${this.settings.title}`);
    loadPage(loads, {
      widgetId: md.WIDGET_ID,
      params: request,
      scope: list,
      listeners: this.options.listeners,
      groupEnabled: true,
      groupingColumns: this.view.FLD_GROUPING_COLUMNS,
      accumulate: this.options.accumulates?.() ?? false,
      bufferSize: request.limit as number,
      answered: (_store, records, additionalData) => {
        this.shownFilters = filtersAll;
        this.shownDates = dates;
        this.endWait();
        answered(listPage(records, additionalData));
      },
      failed: (returns) => {
        if (!returns) return;
        list.store = loads.shown;
        filters.filtersAll = this.shownFilters ?? filtersAll;
        this.endWait(true);
        failed?.();
      },
    });
  }

  /** Shows the records of a page. */
  show({ records, additionalData, total }: ListPage): void {
    this.records = records;
    this.additionalData = additionalData;
    this.total = total;
  }

  private endWait(hasFailed = false): void {
    this.uncover?.(hasFailed);
    this.uncover = undefined;
  }
}
