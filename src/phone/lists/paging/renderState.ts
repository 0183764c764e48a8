import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { type ColumnState, columnStates, inOrder } from '#kit/lists/columns';
import type { FilterTag } from '#kit/lists/filters/chosenFilters';
import type { FilterChoice } from '#kit/lists/filters/filterObject';
import { type ActionParams, pageCount, pageRange } from '#kit/lists/paging';
import type { PagingColumn } from '#kit/lists/pagingColumns';
import { selectionKind } from '#kit/lists/selection';
import { groupingColumns } from '#kit/lists/serverGroups';
import { ListContext } from '#kit/menus/listContext';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import type { ListFilter } from '../filters/listFilter';
import { ListUtility, type UtilityOwner } from '../shared/listUtility';
import { GroupRows } from './groupRows';
import type { ListDataStore } from './listDataStore';
import type { ListMetadataMassage } from './listMetadata';
import type { PagingGridView } from './pagingGridView';
import { ListDataRenderer } from './templateRenderer';

declare global {
  interface VqLib {
    listRenderDataReady: typeof ListRenderDataReady;
  }
}

/** What a paging list shows. */
export class ListRenderDataReady implements UtilityOwner {
  readonly listViewMD: ListMetadataMassage;
  readonly listData: ListDataStore;
  readonly viewID: string;
  /** The columns, in the order on the screen. */
  headerCols: PagingColumn[];
  /** What a saved view keeps of the columns. */
  headerArrayContent: ColumnState[];
  readonly dupHeaderArrayContent: ColumnState[];
  readonly pageVisible = 0;
  /** Only table lists turn into cards. */
  readonly compactView = false;
  sortInfo?: { field: string; direction: string };
  /** A template for the whole row, in place of cells. */
  rowTempUrl: string;
  readonly templateClass: ListTemplateView;
  readonly context: ListContext;
  readonly utility = new ListUtility(this);
  /** Puts it all into the page. */
  readonly renderer: ListDataRenderer;
  readonly groups = new GroupRows(this);

  constructor(
    readonly listview: PagingGridView,
    private readonly filter: ListFilter,
  ) {
    const { listViewMD, listData, md } = listview;
    const { viewMD, columns } = listViewMD;
    this.listViewMD = listViewMD;
    this.listData = listData;
    this.viewID = viewMD.VIEW_ID ?? '';
    this.headerCols = columns;
    this.headerArrayContent = columnStates(listViewMD.getViewColumnMD());
    this.dupHeaderArrayContent = columnStates(listViewMD.getViewColumnMD());
    const { TEMPLATE_ID, FLD_VIEW_TYPE } = viewMD;
    const isTable = !TEMPLATE_ID || TEMPLATE_ID === 'NONE' || FLD_VIEW_TYPE === 'ADVGROUP';
    this.rowTempUrl = isTable ? '' : readTemplateConfig(viewMD.TEMPLATE_CONFIG);
    const contextMenu = md.md.CONTEXT_MENU_LIST;
    this.context = new ListContext({ contextMenu, viewMD, parent: listview });
    this.templateClass = new ListTemplateView(this);
    if (!isTable) this.templateClass.instantiateBindingHandlers();
    this.renderer = new ListDataRenderer(this);
  }

  get viewMD() {
    return this.listViewMD.viewMD;
  }

  get viewType(): string | undefined {
    return this.viewMD.FLD_VIEW_TYPE;
  }

  get records(): StoreRecord[] {
    return this.listData.records;
  }

  get recordsCount(): number {
    return this.listData.actualTotalCount;
  }

  get pages(): number {
    return pageCount(this.recordsCount, this.listViewMD);
  }

  get actionParams(): ActionParams {
    return this.listview.params.actionParams;
  }

  get sortOrder(): ActionParams {
    return this.actionParams;
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  get saveAsColFilters() {
    return this.filter.saveAsColFilters;
  }

  setFilteredData(...filters: Parameters<ListFilter['setFilteredData']>): void {
    this.filter.setFilteredData(...filters);
  }

  renderFilterForm(choice: FilterChoice): void {
    this.filter.renderFilterForm(choice);
  }

  filterTags(): FilterTag[] {
    return this.filter.tags();
  }

  get headerArray(): PagingColumn[] {
    return this.headerCols;
  }

  get listHeaderCont(): HTMLElement {
    return this.renderer.listHeaderCont;
  }

  get listBodyCont(): HTMLElement {
    return this.renderer.listBodyCont;
  }

  headerCells(): HTMLElement[] {
    return [...this.listHeaderCont.querySelectorAll<HTMLElement>('th[data-column-linked]')];
  }

  arrangeColumns(columnIds: string[]): void {
    this.headerCols = inOrder(this.headerCols, columnIds, ({ COL_ID }) => COL_ID);
  }

  /** The columns that group, from the outermost level on. */
  get fieldPosInGroup(): PagingColumn[] {
    return this.viewType === 'ADVGROUP' ? groupingColumns(this.headerCols) : [];
  }

  get rowSelection(): boolean {
    return selectionKind(this.viewMD.FLD_SELECTION_TYPE as string) === 'row';
  }

  get hasActionColumn(): boolean {
    const { FLD_CONTEXT_ACTION_IND, FLD_DETAIL_ACTION_IND } = this.viewMD;
    return FLD_CONTEXT_ACTION_IND === 'Y' || FLD_DETAIL_ACTION_IND === 'Y';
  }

  /** Counts hidden columns, too. */
  getColLen(): number {
    const hasContextColumn = this.viewMD.FLD_CONTEXT_COLUMN === 'Y';
    const others = [true, this.rowSelection, hasContextColumn, this.hasActionColumn];
    return this.headerCols.length + others.filter(Boolean).length;
  }

  get hasNextPage(): boolean {
    const next = pageRange(this.actionParams.currentPage + 1, this.listViewMD);
    return next.start < this.recordsCount;
  }

  // Drawing

  /** Draws an answer. The rows before the first new one stay. */
  renderList(records: StoreRecord[], kept: number): void {
    const { renderer, actionParams } = this;
    const { colID: field, sortDir: direction } = actionParams;
    this.sortInfo = field === 'ALL' ? undefined : { field, direction };
    renderer.withTable(() => {
      if (kept === 0) {
        renderer.showOrder();
        renderer.renderFilters();
      }
      if (this.viewType === 'ADVGROUP') {
        this.groups.draw(records);
        return;
      }
      renderer.renderListBody(records, kept);
      renderer.renderListFooter();
    });
  }

  /** Shows the ways to further records. */
  enablePaginator(): void {
    this.renderer.showPager();
  }
}

vq.lib.listRenderDataReady = ListRenderDataReady;
