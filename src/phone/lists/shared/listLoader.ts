import type { Listener } from '#core/events/observable';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import type { RequestParams } from '#core/server/requestConfig';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { ListLoads } from '#kit/lists/listLoads';
import type { ViewMetadata } from '#workspace/widgets/widgetMetadata';

interface ListFrame {
  dateFilters?: RequestParams;
  alterReqParams?(): RequestParams | undefined;
}

interface LoadingList {
  elem: HTMLElement;
  widgetId: string;
  viewMd: ViewMetadata;
  portlet?: ListFrame;
  parentPortlet?: unknown;
  store?: Store;
}

interface LoadSteps {
  /** May come twice, first with local records. Then the later ones count. */
  answered(records: StoreRecord[], additionalData: Fields): void;
  /** The list still is as it was. */
  failed?(): void;
}

const answerPlaces = {
  root: 'response.value.ALL_RECORDS',
  totalProperty: 'response.value.TOTAL_COUNT',
  additionalData: 'response.value.ADDITIONAL_DATA',
  idProperty: 'response.value.ADDITIONAL_DATA.UNIQUE_COLUMN',
};

/** Sends the requests of a list, and covers the list while it waits. */
export class ListLoader {
  private readonly loads = new ListLoads<Store>();
  private isMasked = false;

  /** The list may listen to what else its records tell. */
  constructor(
    private readonly list: LoadingList,
    private readonly listeners: Record<string, Listener> = {},
  ) {}

  get isRunning(): boolean {
    return this.loads.isRunning;
  }

  /** Holds the records on the screen, also while others are on their way. */
  get shown(): Store | undefined {
    return this.loads.shown;
  }

  load(fields: RequestParams, { answered, failed }: LoadSteps): void {
    const { list, loads } = this;
    const { portlet, parentPortlet, viewMd, widgetId } = list;
    const changes = (parentPortlet as ListFrame | undefined)?.alterReqParams?.call(portlet);
    Object.assign(fields, portlet?.dateFilters, changes);
    this.showMask();
    const store: Store = new Store({
      params: fields,
      reader: answerPlaces,
      scope: list,
      listeners: {
        ...this.listeners,
        load: (
          records: StoreRecord[],
          additionalData: Fields = {},
          ...[, , isLocal]: unknown[]
        ) => {
          const isLast = !isLocal || store.dataController?.localDataParams.cancelLoad === true;
          if (!loads.answer(store, isLast)) return;
          this.hideMask();
          answered(records, additionalData);
        },
        loadfailed: () => {
          if (!loads.fail(store)) return;
          list.store = loads.shown;
          this.hideMask();
          failed?.();
        },
      },
      groupEnabled: true,
      groupingColumns: viewMd.FLD_GROUPING_COLUMNS,
      containerId: widgetId,
      dataController: true,
      id: `store-${widgetId}`,
      accumulate: false,
      bufferSize: fields.limit as number,
    });
    loads.begin(store);
    store.reload();
  }

  end(): void {
    this.hideMask();
    this.loads.end();
  }

  /** A load that takes the place of another one takes its mask, too. */
  private showMask(): void {
    if (this.isMasked) return;
    this.isMasked = true;
    const mask = $(this.list.elem);
    const text = VRB.getFWBundleValue('LOADING') + (this.list.viewMd.VIEW_DISPLAY_NM ?? '');
    VQLOADMASKMANAGER.initiateLoadMask(mask, text, mask);
  }

  private hideMask(): void {
    if (!this.isMasked) return;
    this.isMasked = false;
    const mask = $(this.list.elem);
    VQLOADMASKMANAGER.hideLoadMask(mask, mask);
  }
}
