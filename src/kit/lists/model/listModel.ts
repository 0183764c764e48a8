import type { Owner } from '#core/components/lifetime';
import type { Listener } from '#core/events/observable';
import type { RequestParams } from '#core/server/requestConfig';
import type { ListContent } from '#core/store/listAnswer';
import { listPaths, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { listColumns } from '../columns';
import type { ListFilters } from '../filters/filterState';
import { addFilters } from '../filters/requestFields';
import { ListLoads } from '../listLoads';
import { listRequest } from '../listRequest';
import type { ListSettings } from '../listSettings';
import { listSettings } from '../listSettings';
import type { ActionParams } from '../paging';
import { pageCount, pageRange, pageSizes } from '../paging';
import type { SortOrder } from '../sorting';
import { defaultSort, unsorted } from '../sorting';

/** The model needs this of its list. Each store also leaves itself there as `store`. */
export interface ListHost extends Pick<Owner, 'own'> {
  md: WidgetMetadata;
  viewConf: WidgetOwner;
  portlet?: Pick<WidgetFrame, 'dateFilters'>;
  parentPortlet?: Pick<WidgetFrame, 'alterReqParams'>;
  store?: unknown;
}

export interface ListOptions {
  filters: ListFilters;
  /** Covers the list while it waits, and returns what uncovers it. */
  cover(text: string): () => void;
  /** The list may listen to the other events of its stores. */
  listeners?: Record<string, Listener>;
}

export interface ListPage extends ListContent<StoreRecord> {
  /** Counts the records of all pages. */
  total: number;
}

interface LoadSteps {
  /** The records join those on the screen, and so have to be from the same dates. */
  isFurther?: boolean;
  /** May be called twice, first with local records. Then the later ones count. */
  answered(page: ListPage): void;
  /** The list is still as it was. */
  failed?(): void;
}

/** The server may send no additional data, or the empty text or null in their place. */
export function listPage(records: StoreRecord[], given?: Fields | '' | null): ListPage {
  const additionalData = given || {};
  return { records, additionalData, total: Number(additionalData.TOTAL_NUM_RECORDS) || 0 };
}

/**
 * Holds the page, the order, the filters, the loads and the records of a list. The two families of
 * lists move from page to page by different rules: `PageSteps` and `TablePages` hold those.
 */
export class ListModel {
  readonly filters: ListFilters;
  /** Says which page the list is on, and in which order. */
  place: ActionParams;
  /** Holds the records on the screen. */
  records: StoreRecord[] = [];
  additionalData: Fields = {};
  /** Counts the records of all pages. */
  total = 0;
  /** A caller of the list has chosen this size for all pages, in place of the view's. */
  pageSize?: number;

  /** The records on the screen have come with these filters. */
  private shownFilters?: ListFilters['filtersAll'];
  private shownDates?: object;
  private readonly loads = new ListLoads<Store>();
  private uncover?: () => void;

  constructor(
    readonly list: ListHost,
    private readonly options: ListOptions,
  ) {
    this.filters = options.filters;
    this.place = this.firstPage(this.defaultOrder);
    list.own(() => {
      this.endWait();
      this.loads.end();
    });
  }

  private get view(): ViewMetadata {
    return this.list.md.getViewMD() ?? {};
  }

  /** Business code may change the metadata when records come, so it is read at each use. */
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
    return pageRange(this.place.currentPage + 1, this.settings).start < this.total;
  }

  /** Saved views keep the order in this form. */
  get sortInfo(): { field: string; direction: string } | undefined {
    const { colID, sortDir } = this.place;
    return colID === unsorted.colID ? undefined : { field: colID, direction: sortDir };
  }

  get isRunning(): boolean {
    return this.loads.isRunning;
  }

  /** This store holds the records on the screen, also while others are on their way. */
  get shownStore(): Store | undefined {
    return this.loads.shown;
  }

  firstPage({ colID, sortDir, sortClass }: SortOrder, pageSize?: number): ActionParams {
    const limit = pageSize ?? pageSizes(this.view).initialRecords;
    const numbers = { currentPage: 1, previousPage: 1, nextPage: 2 };
    return { colID, sortDir, sortClass, ...numbers, start: 0, limit };
  }

  /** Builds a request. Business code changes it first, then `addPlace` adds the page and the order. */
  request(
    fields: RequestParams | undefined,
    addPlace: (request: RequestParams) => void,
  ): RequestParams {
    const { filters, view: viewMd } = this;
    const { md, viewConf } = this.list;
    const request = listRequest({ widgetId: md.WIDGET_ID, viewMd, viewConf, filters, fields });
    addPlace(request);
    addFilters(request, filters);
    return request;
  }

  load(request: RequestParams, { isFurther, answered, failed }: LoadSteps): void {
    const { list, loads, filters } = this;
    const { filtersAll } = filters;
    const { portlet, parentPortlet, md } = list;
    const dates = isFurther ? this.shownDates : portlet?.dateFilters;
    Object.assign(request, dates, parentPortlet?.alterReqParams?.call(portlet));
    // A load that takes the place of another one takes its mask, too.
    this.uncover ??= this.options.cover(VRB.getFWBundleValue('LOADING') + this.settings.title);
    const store: Store = new Store({
      params: request,
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      scope: list,
      listeners: {
        ...this.options.listeners,
        load: (
          records: StoreRecord[],
          additionalData?: Fields | null,
          ...[, , isLocal]: unknown[]
        ) => {
          const isLast = !isLocal || store.dataController?.localDataParams.cancelLoad === true;
          if (!loads.answer(store, isLast)) return;
          this.shownFilters = filtersAll;
          this.shownDates = dates;
          this.endWait();
          answered(listPage(records, additionalData));
        },
        loadfailed: () => {
          if (!loads.fail(store)) return;
          list.store = loads.shown;
          filters.filtersAll = this.shownFilters ?? filtersAll;
          this.endWait();
          failed?.();
        },
      },
      groupEnabled: true,
      groupingColumns: this.view.FLD_GROUPING_COLUMNS,
      containerId: md.WIDGET_ID,
      dataController: true,
      id: `store-${md.WIDGET_ID}`,
      accumulate: false,
      bufferSize: request.limit as number,
    });
    loads.begin(store);
    store.reload();
  }

  /** Makes a page the one on the screen. */
  show({ records, additionalData, total }: ListPage): void {
    this.records = records;
    this.additionalData = additionalData;
    this.total = total;
  }

  private endWait(): void {
    this.uncover?.();
    this.uncover = undefined;
  }
}
