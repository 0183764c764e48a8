/*
 * Runs a list that fetches its records from the server in steps and draws them. Once the container
 * markup is in place, `initializeClasses` builds the model, the request parameters, the loader,
 * the data store and the drawing state, which share this view and its model. After that a change
 * goes one way: a method alters `params`, `load` sends them, and `afterAjax` lets `params` accept
 * the answer, fills `listData` and has `rendererData` draw it. The code at the end registers the
 * class for the paging view types and publishes the replaceable parts on `vq.lib`.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import {
  type ListAnswer,
  listValueIn,
  readListValue,
  toListValue,
  totalOf,
} from '#core/store/listAnswer';
import type { StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import type { FilterColumn } from '#kit/lists/filters/filterObject';
import { ListDataStore } from '#kit/lists/model/listDataStore';
import { ListMetadataMassage } from '#kit/lists/model/listMetadata';
import { ListModel } from '#kit/lists/model/listModel';
import { PageLoader } from '#kit/lists/model/pageLoader';
import { PageSteps } from '#kit/lists/model/pageSteps';
import type { SortDirection } from '#kit/lists/sorting';
import { pagingListTypes } from '#workspace/widgets/viewTypes';
import { type FilteredList, ListFilter } from '../filters/listFilter';
import { ExportableList } from '../shared/exportableList';
import { showSort } from '../shared/sortIcons';
import { ListRenderDataReady } from './renderState';

declare global {
  interface VqLib {
    pagingGridView: typeof PagingGridView;
    listParamsReady: typeof PageSteps;
    listAjaxCall: typeof PageLoader;
  }
}

/** Shows records page by page: below each other, one page at a time, or in groups. */
export class PagingGridView extends ExportableList implements FilteredList {
  /**
   * These fields stay unset until `initializeClasses` fills them, which happens in the callback of
   * the first drawing and not in the constructor.
   */
  declare listViewMD: ListMetadataMassage;
  declare params: PageSteps;
  declare ajaxCall: PageLoader;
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

  /**
   * The order counts, because the later objects are built from the earlier ones.
   * `ListRenderDataReady` reads `listViewMD`, `listData` and `model` from this view in its
   * constructor, so it has to come after all three.
   */
  initializeClasses(): void {
    this.hasAnswered = false;
    this.selectedCount = 0;
    this.listViewMD = new ListMetadataMassage(this.md);
    // Must exist before the model is built, since the `filterClass` getter used there reads
    // through it.
    this.filter = new ListFilter(this, this);
    const cover = (text: string) => this.cover(text);
    this.model = new ListModel(this, { filters: this.filterClass, cover });
    // Scripts may have put classes of their own in place of these.
    this.params = new vq.lib.listParamsReady(this.model, this.listViewMD);
    this.params.readyParams();
    this.ajaxCall = new vq.lib.listAjaxCall(this.model, this.params);
    this.listData = new ListDataStore(this, this.model);
    this.rendererData = new ListRenderDataReady(this, this.filter);
    this.renderer = this.rendererData;
    this.rendererData.renderer.handlerRegistryObj.bind();
    // If `firstLoad` exists, no request is sent from here, so the first step is left to it.
    if (this.firstLoad) this.firstLoad();
    else this.load();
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
    this.params.readyParams();
    this.load();
  }

  // Loading

  /** Takes the step that `params` has prepared. Nothing changes until the answer arrives. */
  load(answered?: () => void): void {
    // The loader prepares its parameters from the current step before it sends. `answered` runs as
    // soon as `afterAjax` returns, which is before the rows appear if that call had to load again.
    this.ajaxCall.setInitialParams();
    this.ajaxCall.doAjax((answer) => {
      this.afterAjax(answer);
      answered?.();
    }, this);
  }

  /** Shows an answer. */
  afterAjax(answer: ListAnswer<StoreRecord>): void {
    this.keptFocus.note();
    const given = listValueIn<StoreRecord>(answer);
    // A missing page means the answer could not be used for this step. Nothing has been stored or
    // drawn by then, and the new request uses `params` as `take` left them.
    const page = this.params.take({ ...readListValue(given), total: totalOf(given) });
    if (!page) {
      this.load();
      return;
    }
    // Built from the accepted page and not from the raw answer, so the event handlers see the same
    // records that are about to be drawn.
    const value = toListValue(page, page.total);
    // Runs for the first accepted answer only, so the event is hooked up once per initialization
    // and not again with later pages.
    if (!this.hasAnswered) {
      this.hasAnswered = true;
      this.writtenMarkup.follow(value, () =>
        this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, value, this.viewMd),
      );
    }
    // Business code may have changed any member of the value.
    const { records, additionalData } = readListValue(value);
    const total = totalOf(value);
    // The number of rows that stay on the screen; 0 means the list is drawn anew. It comes from
    // `page`, so changes to `value` don't affect it.
    const { kept } = page;
    const { viewType } = this.settings;
    // A LIST page replaces the one before, so its numbers must come from the paging position. With
    // `start` 40 and `kept` 0 it passes 40, while another type with 20 kept rows passes 20.
    const firstNumber = viewType === 'LIST' ? this.model.paging.start : kept;
    // Grouped lists put no rows in the store here. Their records go straight to `renderList`,
    // which hands them to the group drawing.
    const rows = viewType === 'ADVGROUP' ? [] : records;
    // The store is filled before the drawing, because `rendererData.records` and `recordsCount`
    // read from it.
    this.listData.initializeData({ records: rows, additionalData, total }, kept, firstNumber);
    this.rendererData.renderList(records, kept);
  }

  /** The given fields are also part of all later requests. */
  refresh(fields?: RequestParams): void {
    // With fields the call goes through `whenStarted`. Without them it does nothing before the
    // model exists.
    if (fields) this.whenStarted(() => this.loadWith(fields));
    else if (this.model) this.loadFirstPage();
  }

  private loadWith(fields: RequestParams): void {
    this.params.setParams(fields);
    this.params.restart();
    this.load();
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.whenStarted(() => this.sortBy(columnId, direction));
  }

  private sortBy(columnId: string, direction: SortDirection): void {
    this.params.sortBy(columnId, direction);
    // Needs the order just set in `params`, and shows the new sort icons at once instead of
    // waiting for the answer.
    this.showOrder();
    this.load();
  }

  protected override recordOf(rowIndex: string): StoreRecord | undefined {
    return this.listData.getRow(rowIndex);
  }

  showOrder(): void {
    showSort(this.elem, this.params.actionParams);
  }

  clearFilter(): void {
    this.filter.clearFilter();
  }

  updateSelectedCount(count: number): void {
    this.selectedCount = count;
  }

  /**
   * Gives undefined if called before the store has been created, as does `getModifiedData`.
   */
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
// `initializeClasses` looks up this class and the next one here at run time, so a replacement
// takes effect in lists initialized afterwards and must accept the same constructor arguments.
vq.lib.listParamsReady = PageSteps;
vq.lib.listAjaxCall = PageLoader;
// The view builds these two from its imports, so replacing them on `vq.lib` does not change what
// it uses.
publish('vq.lib.listDataStore', ListDataStore);
publish('vq.lib.listMetadataMassage', ListMetadataMassage);
