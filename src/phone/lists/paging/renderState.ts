import { plainText } from '../../../core/dialogs/plainText';
import { vq } from '../../../core/root';
import type { Fields, StoreRecord } from '../../../core/store/storeRecord';
import { VRB } from '../../../core/texts/resourceBundle';
import { type BodyRow, bodyRows } from '../../../kit/lists/bodyRows';
import { type ColumnState, columnStates, inOrder } from '../../../kit/lists/columns';
import { pageCount, pageRange, shownRecords } from '../../../kit/lists/paging';
import { expanderClass, type PagingColumn } from '../../../kit/lists/pagingColumns';
import { selectionKind } from '../../../kit/lists/selection';
import { groupingColumns } from '../../../kit/lists/serverGroups';
import { ListContext } from '../../../kit/menus/listContext';
import { readTemplateConfig } from '../../../kit/widgets/templateConfig';
import { noDataText } from '../../../kit/widgets/viewTexts';
import { preferences } from '../../../metadata/preferences/preferences';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import type { ListFilter } from '../filters/listFilter';
import { ListUtility, type UtilityOwner } from '../shared/listUtility';
import { GroupRows } from './groupRows';
import type { ListDataStore } from './listDataStore';
import type { ListMetadataMassage } from './listMetadata';
import type { ActionParams } from './listParams';
import type { PagingGridView } from './pagingGridView';
import { ListDataRenderer } from './templateRenderer';

declare global {
  interface VqLib {
    listRenderDataReady: typeof ListRenderDataReady;
  }
}

const text = (key: string): string => plainText(VRB.getFWBundleValue(key));
const hiddenUnless = (isShown: boolean): string => (isShown ? '' : 'hidden');

/** What a paging list shows, and what its templates read of that. */
export class ListRenderDataReady implements UtilityOwner {
  readonly listViewMD: ListMetadataMassage;
  readonly listData: ListDataStore;
  readonly viewID: string;
  readonly perPage: number;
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
    this.perPage = listViewMD.perPage;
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

  getParamValue<Name extends keyof ActionParams>(name: Name): ActionParams[Name] {
    return this.actionParams[name];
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
    return [...this.listHeaderCont.querySelectorAll<HTMLElement>('[data-column-linked]')].filter(
      (cell) => cell.matches('th'),
    );
  }

  arrangeColumns(columnIds: string[]): void {
    this.headerCols = inOrder(this.headerCols, columnIds, ({ COL_ID }) => COL_ID);
  }

  // What the templates read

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

  headerContext(): Fields {
    return {
      IS_GROUPING_GRID: this.viewType === 'ADVGROUP',
      fieldPosInGroup: this.fieldPosInGroup,
      ROWSELECTION: this.rowSelection,
      ACTION_COLUMN: this.hasActionColumn,
      rowExpand: expanderClass(this.headerCols),
      HEADER_COLS: this.headerCols,
    };
  }

  bodyContext(records: StoreRecord[]): Fields & { LIST_DATA: BodyRow[] } {
    const { viewMD, headerCols, fieldPosInGroup, rowTempUrl, context, sortInfo } = this;
    const columns = headerCols.map((column) =>
      column.COL_ID === sortInfo?.field
        ? { ...column, cssClass: `${column.cssClass} highlight-class` }
        : column,
    );
    const isGrouped = this.viewType === 'ADVGROUP';
    return {
      LIST_DATA: bodyRows(records, {
        columns,
        rowExpand: expanderClass(headerCols),
        contextType: viewMD.FLD_CONTEXT_COLUMN === 'Y' ? context.getMenuRenderType() : '',
        isRaw: rowTempUrl !== '',
      }),
      ...(records.length === 0 && { NODATA: true, NODATA_MSG: plainText(noDataText(viewMD)) }),
      additionalData: this.listData.additionalData,
      VIEW_TYPE: this.viewType,
      ROWSELECTION: this.rowSelection,
      ACTION_COLUMN: this.hasActionColumn,
      DETAIL_ACTION: hiddenUnless(viewMD.FLD_DETAIL_ACTION_IND === 'Y'),
      CONTEXT_ACTION: hiddenUnless(viewMD.FLD_CONTEXT_ACTION_IND === 'Y'),
      tipPlace: preferences.isLangDirectionRTL() ? 'right' : 'left',
      colLen: this.getColLen(),
      colspace: isGrouped ? fieldPosInGroup.length + 1 : undefined,
    };
  }

  filterContext(): Fields {
    return {
      HEADER_COLS: this.headerCols,
      FILTER_IND: this.viewMD.FLD_FILTER_IND === 'Y',
      FILTERS: this.filter.tags(),
      GROUPCOLS: this.fieldPosInGroup,
      FILTER_BY: text('LBL_FILTER_BY'),
      GROUP_BY: text('LBL_GROUP_BY'),
      toolTipforFilter: text('TOOLTIP_FILTER'),
      toolTipforClearFilter: text('TOOLTIP_CLEAR_FILTER'),
    };
  }

  /** A list that grows counts from its first record. */
  footerContext(): Fields {
    const { recordsCount: total, viewType, listViewMD, actionParams } = this;
    const page = shownRecords(actionParams.currentPage, total, listViewMD);
    const from = viewType === 'PAGING' ? Math.min(total, 1) : page.from;
    return {
      totalResultInd: this.viewMD.FLD_TOTAL_RESULT_IND !== 'N',
      pagingRecords: {
        displaying: text('DISPLAYING'),
        of: text('OF'),
        from,
        to: page.to,
        total,
        colLen: this.getColLen(),
      },
    };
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
      if (kept === 0) renderer.renderFilters();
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
