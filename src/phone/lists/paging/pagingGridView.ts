import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { readListValue, toListValue, totalOf } from '#core/store/listAnswer';
import { $ } from '#kit/document/jquery';
import type { FilterColumn } from '#kit/lists/filters/filterObject';
import { ListDataStore } from '#kit/lists/model/listDataStore';
import { ListMetadataMassage } from '#kit/lists/model/listMetadata';
import type { ListPage } from '#kit/lists/model/listModel';
import { ListModel } from '#kit/lists/model/listModel';
import type { Step } from '#kit/lists/model/pageSteps';
import { PageSteps } from '#kit/lists/model/pageSteps';
import type { SortDirection } from '#kit/lists/sorting';
import { pagingListTypes } from '#workspace/widgets/viewTypes';
import { type FilteredList, ListFilter } from '../filters/listFilter';
import { coverList } from '../shared/coverList';
import { ExportableList } from '../shared/exportableList';
import { showSort } from '../shared/sortIcons';
import { ListRenderDataReady } from './renderState';

declare global {
  interface VqLib {
    pagingGridView: typeof PagingGridView;
  }
}

interface Loading {
  /** The new rows are added below those on the screen. */
  isGrowing?: boolean;
  answered?(): void;
  failed?(): void;
}

/** Shows records page by page: below each other, one page at a time, or in groups. */
export class PagingGridView extends ExportableList implements FilteredList {
  declare listViewMD: ListMetadataMassage;
  declare params: PageSteps;
  declare ajaxCall: ListModel;
  declare listData: ListDataStore;
  declare rendererData: ListRenderDataReady;
  declare renderer: ListRenderDataReady;
  declare selectedCount: number;
  declare private filter: ListFilter;
  declare private hasAnswered: boolean;

  protected override start(): void {
    this.draw('listContainer.vqtpl', {}, (markup) => {
      $(this.elem).empty().prop('innerHTML', markup);
      this.initializeClasses();
    });
  }

  initializeClasses(): void {
    this.hasAnswered = false;
    this.selectedCount = 0;
    this.listViewMD = new ListMetadataMassage(this.md);
    this.filter = new ListFilter(this, this);
    const cover = (text: string) => coverList(this.elem, text);
    this.model = new ListModel(this, { filters: this.filterClass, cover });
    this.ajaxCall = this.model;
    this.params = new PageSteps(this.model);
    this.listData = new ListDataStore(this, this.model);
    this.rendererData = new ListRenderDataReady(this, this.filter);
    this.renderer = this.rendererData;
    this.rendererData.renderer.handlerRegistryObj.bind();
    if (this.firstLoad) this.firstLoad();
    else this.loadFirstPage();
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  // The filters read the following members.

  get filterForms() {
    return 'paging' as const;
  }

  get filterContainer(): HTMLElement {
    return this.elem;
  }

  filterColumns(): FilterColumn[] {
    return this.rendererData.headerCols;
  }

  loadFirstPage(): void {
    this.load(this.params.restart());
  }

  // Loading

  /** Nothing changes until the answer arrives. */
  load(step: Step, { isGrowing, answered, failed }: Loading = {}): void {
    const kept = isGrowing ? this.model.records.length : 0;
    const show = (page: ListPage) => {
      this.takeAnswer(page, kept);
      answered?.();
    };
    this.params.take(step, show, failed);
  }

  private takeAnswer(page: ListPage, kept: number): void {
    const value = toListValue(page, page.total);
    if (!this.hasAnswered) {
      this.hasAnswered = true;
      this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, this.viewMd);
    }
    // Business code may have changed any member of the value.
    const { records, additionalData } = readListValue(value);
    const total = totalOf(value);
    const { viewType } = this.settings;
    const firstNumber = viewType === 'LIST' ? this.model.paging.start : kept;
    const rows = viewType === 'ADVGROUP' ? [] : records;
    this.listData.initializeData({ records: rows, additionalData, total }, kept, firstNumber);
    this.rendererData.renderList(records, kept);
  }

  /** The given fields are also part of all later requests. */
  refresh(fields?: RequestParams): void {
    if (fields) this.whenStarted(() => this.load(this.params.setParams(fields)));
    else if (this.model) this.loadFirstPage();
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.whenStarted(() => this.sortBy(columnId, direction));
  }

  private sortBy(columnId: string, direction: SortDirection): void {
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
    return this.listData?.selectedData;
  }

  getModifiedData(): unknown {
    return this.listData?.modifiedData;
  }
}

for (const VIEW_TYPE of pagingListTypes) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, PagingGridView);
}
vq.lib.pagingGridView = PagingGridView;
publish('vq.lib.listDataStore', ListDataStore);
publish('vq.lib.listMetadataMassage', ListMetadataMassage);
publish('vq.lib.listParamsReady', PageSteps);
