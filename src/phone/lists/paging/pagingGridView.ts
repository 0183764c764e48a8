import { VLCR } from '#core/registries/componentRegistry';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import type { FilterColumn } from '#kit/lists/filters/filterObject';
import type { SortDirection } from '#kit/lists/sorting';
import type { FirstDrawing } from '#kit/views/viewAnnouncements';
import type { WidgetOwner } from '#kit/widgets/widgetRequest';
import { drawTemplate } from '../../drawTemplate';
import { pagingForm } from '../filters/form/formTemplates';
import { type FilteredList, ListFilter } from '../filters/listFilter';
import { ExportableList } from '../shared/exportableList';
import { ListLoader } from '../shared/listLoader';
import { showSort } from '../shared/sortIcons';
import { ListDataStore } from './listDataStore';
import { ListMetadataMassage } from './listMetadata';
import { ListParamsReady, type Step } from './listParams';
import { ListRenderDataReady } from './renderState';

declare global {
  interface VqLib {
    pagingGridView: typeof PagingGridView;
  }
}

interface Loading {
  /** The rows on the screen stay above the new ones. */
  isGrowing?: boolean;
  answered?(): void;
  failed?(): void;
}

/** Shows records that come page by page: below each other, one page at a time, or in groups. */
export class PagingGridView extends ExportableList implements FilteredList {
  declare viewConf: WidgetOwner & { WIDGET_ID: string };
  declare portlet: FirstDrawing & { dateFilters?: RequestParams };
  declare store?: Store;

  declare listViewMD: ListMetadataMassage;
  declare params: ListParamsReady;
  declare ajaxCall: ListLoader;
  declare listData: ListDataStore;
  declare rendererData: ListRenderDataReady;
  declare renderer: ListRenderDataReady;
  declare selectedCount: number;
  declare private filter: ListFilter;
  declare private hasAnswered: boolean;

  protected override start(): void {
    drawTemplate('listContainer.vqtpl', {}, (markup) => {
      if (this.hasEnded) return;
      $(this.elem).empty().prop('innerHTML', markup);
      this.initializeClasses();
    });
  }

  initializeClasses(): void {
    this.hasAnswered = false;
    this.selectedCount = 0;
    this.listViewMD = new ListMetadataMassage(this.md);
    this.filter = new ListFilter(this);
    this.params = new ListParamsReady(this, this.listViewMD, this.filterClass);
    this.ajaxCall = new ListLoader(this);
    this.listData = new ListDataStore(this);
    this.rendererData = new ListRenderDataReady(this, this.filter);
    this.renderer = this.rendererData;
    const { rendererData, ajaxCall, filter } = this;
    rendererData.renderer.handlerRegistryObj.bind();
    this.on('destroy', () => {
      rendererData.renderer.end();
      ajaxCall.end();
      filter.destroy();
    });
    this.load(this.params.restart());
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  // What the filters ask of their list.

  get filterForm() {
    return pagingForm;
  }

  get filterPlace(): HTMLElement {
    return this.elem;
  }

  filterColumns(): FilterColumn[] {
    return this.rendererData.headerCols;
  }

  loadFirstPage(): void {
    this.load(this.params.restart());
  }

  // Loading

  /** Until the answer all stays as it is. */
  load({ asked, reached }: Step, { isGrowing, answered, failed }: Loading = {}): void {
    const { params, listData, ajaxCall } = this;
    const kept = isGrowing ? listData.records.length : 0;
    ajaxCall.load(params.getParams(asked), {
      answered: (records, additionalData) => {
        params.actionParams = reached;
        this.takeAnswer(records, additionalData, kept);
        answered?.();
      },
      failed,
    });
  }

  private takeAnswer(records: StoreRecord[], additionalData: Fields, kept: number): void {
    const { listData, listViewMD, params, rendererData } = this;
    const total = Number(additionalData.TOTAL_NUM_RECORDS) || 0;
    const value = { ALL_RECORDS: records, ADDITIONAL_DATA: additionalData, TOTAL_COUNT: total };
    if (!this.hasAnswered) {
      this.hasAnswered = true;
      this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, listViewMD.viewMD);
    }
    const isGrouped = listViewMD.getViewType() === 'ADVGROUP';
    const firstNumber = listViewMD.getViewType() === 'LIST' ? params.actionParams.start : kept;
    const rows = isGrouped ? [] : value.ALL_RECORDS;
    listData.initializeData({ records: rows, additionalData, total }, kept, firstNumber);
    rendererData.renderList(value.ALL_RECORDS, kept);
  }

  /** Asks for the records of a group. */
  loadGroup(groupFilters: string, answered: (records: StoreRecord[]) => void): void {
    // Other groups may be on their way.
    if (this.ajaxCall.isRunning) return;
    const group = { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: groupFilters, start: 0, limit: '' };
    this.ajaxCall.load({ ...this.params.getParams(), ...group }, { answered });
  }

  /** Fields that a caller gives go out with all later requests, too. */
  refresh(fields?: RequestParams): void {
    // The first load is still to come.
    if (!this.params) return;
    this.load(fields ? this.params.setParams(fields) : this.params.restart());
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    const { params, elem } = this;
    const step = params.sortBy(columnId, direction);
    showSort(elem, step.asked);
    this.load(step, { failed: () => showSort(elem, params.actionParams) });
  }

  clearFilter(): void {
    this.filter.clearFilter();
  }

  updateSelectedCount(count: number): void {
    this.selectedCount = count;
  }

  getSelectedData(): unknown {
    return this.listData.selectedData;
  }
}

for (const VIEW_TYPE of ['PAGING', 'LIST', 'ADVGROUP']) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, PagingGridView);
}
vq.lib.pagingGridView = PagingGridView;
