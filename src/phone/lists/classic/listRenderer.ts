import { publish } from '../../../core/registries/publish';
import { VWEC } from '../../../core/registries/widgetEvents';
import type { Fields, StoreRecord } from '../../../core/store/storeRecord';
import { $ } from '../../../kit/document/jquery';
import { cellAddress } from '../../../kit/lists/cells';
import { type ColumnState, columnStates, inOrder } from '../../../kit/lists/columns';
import type { FilterColumn } from '../../../kit/lists/filters/filterObject';
import { type HeaderEntry, headerEntries } from '../../../kit/lists/headers';
import { pageCount } from '../../../kit/lists/paging';
import { type CellEntry, tableRows } from '../../../kit/lists/tableRows';
import { ListContext } from '../../../kit/menus/listContext';
import { readTemplateConfig } from '../../../kit/widgets/templateConfig';
import { announceFirstDrawing, announceToLaunch } from '../../../kit/widgets/viewAnnouncements';
import type { Column, ViewMetadata } from '../../../workspace/widgets/widgetMetadata';
import { drawTemplate } from '../../heads/drawTemplate';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import { bindContextControls } from '../shared/contextControls';
import {
  type ColumnMatch,
  ListUtility,
  type TableDescription,
  type UtilityOwner,
} from '../shared/listUtility';
import { showSort } from '../shared/sortIcons';
import '../shared/templateFunctions';
import { classicForm } from '../filters/form/formTemplates';
import { ListFilter } from '../filters/listFilter';
import {
  type DeletionCallbacks,
  deleteRows,
  findCells,
  setCell,
  setMatchingCells,
} from './cellOperations';
import { letColumnsMove } from './columns/columnDrag';
import { bindColumnMenu } from './columns/columnMenu';
import { CompactSwitch } from './compactSwitch';
import { fixHeader } from './fixedHeader';
import { bindHeaderEvents } from './headerEvents';
import { enableKeyNavigation } from './keyNavigation';
import { ListPages } from './listPages';
import type { ListAnswer, ListView } from './listView';
import { ListEventHandlers } from './rowEvents';
import { bindRowMenus } from './rowMenus';
import { bindRowSelection } from './rowSelection';
import { footOptions, noDataOption, sortOptions, toolOptions } from './tableOptions';

declare global {
  interface VqLib {
    listRenderer: typeof ListRenderer;
  }
}

/** Turns the answers of the server into a table and keeps it alive. */
export class ListRenderer extends ListPages implements UtilityOwner {
  /** What the template of the table reads. */
  readonly tmplOpts: Fields = {};
  /** The metadata of the columns, in the order on the screen. */
  headerData: Column[];
  headerArray: HeaderEntry[] = [];
  /** What a saved view keeps of the columns. */
  headerArrayContent: ColumnState[];
  readonly dupHeaderArrayContent: ColumnState[];
  readonly pageVisible = 5;

  records: StoreRecord[] = [];
  additionalData: Fields = {};
  /** Of all pages. */
  recordsCount = 0;
  compactView = false;
  sortInfo?: { field: string; direction: string };
  config?: ListAnswer;
  /** The elements that show the values of a record, by its key and the column. */
  dataCellNodes: Record<string, Record<string, HTMLElement | undefined>> = Object.create(null);

  /** A template for the whole row, in place of cells. */
  rowTempUrl: string;
  readonly templateClass: ListTemplateView;
  readonly context: ListContext;
  readonly utility = new ListUtility(this);
  /** Knows the records behind the rows. */
  readonly eventHandler: ListEventHandlers;
  readonly filter: ListFilter;
  protected readonly compactSwitch: CompactSwitch;

  listHeaderCont?: HTMLElement;
  declare listBodyCont: HTMLElement;

  constructor(config: { scope: ListView }) {
    super(config);
    const { ptScope: view } = this;
    const { TEMPLATE_ID, TEMPLATE_CONFIG } = this.viewMD;
    const hasRowTemplate = TEMPLATE_ID && TEMPLATE_ID !== 'NONE';
    this.rowTempUrl = hasRowTemplate ? readTemplateConfig(TEMPLATE_CONFIG) : '';
    this.headerData = view.md.getColumnList();
    this.headerArrayContent = columnStates(this.headerData);
    this.dupHeaderArrayContent = columnStates(this.headerData);
    const contextMenu = view.md.md.CONTEXT_MENU_LIST;
    this.context = new ListContext({ contextMenu, viewMD: this.viewMD, parent: view });
    this.templateClass = new ListTemplateView(this);
    if (hasRowTemplate) this.templateClass.instantiateBindingHandlers();
    this.eventHandler = new ListEventHandlers(view);
    this.filter = new ListFilter(this);
    this.compactSwitch = new CompactSwitch(this);
    this.bindHandlers();
  }

  get viewMD(): ViewMetadata {
    return this.ptScope.listViewMD;
  }

  get viewType(): string | undefined {
    return this.viewMD.FLD_VIEW_TYPE;
  }

  get md() {
    return this.ptScope.md;
  }

  /** All of the list's own markup is inside, and is drawn anew for each answer. */
  get parentCont(): HTMLElement {
    return this.ptScope.elem;
  }

  get primaryKey(): string[] {
    return this.ptScope.primaryKey;
  }

  get sortOrder() {
    return this.actionParams;
  }

  // What the filters ask of their list.

  readonly filterForm = classicForm;

  get filterPlace(): HTMLElement {
    return this.parentCont;
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  get saveAsColFilters() {
    return this.filter.saveAsColFilters;
  }

  filterColumns(): FilterColumn[] {
    return this.headerArray;
  }

  loadFirstPage(): void {
    this.ptScope.refresh();
  }

  setFilteredData(...filters: Parameters<ListFilter['setFilteredData']>): void {
    this.filter.setFilteredData(...filters);
  }

  // Drawing

  /** Takes an answer of the server. */
  initalizeRenderer(answer: ListAnswer): void {
    const { ALL_RECORDS, ADDITIONAL_DATA, TOTAL_COUNT } = answer.md.response.value;
    this.config = answer;
    this.records = ALL_RECORDS;
    this.additionalData = ADDITIONAL_DATA;
    this.recordsCount = Number(TOTAL_COUNT) || ALL_RECORDS.length;
    this.pages = pageCount(this.recordsCount, this);
    this.keepParams();
    this.drawAgain(Boolean(answer.compactView));
  }

  /** Draws the same records in this layout. */
  drawAgain(compactView: boolean): void {
    this.compactView = compactView;
    this.ptScope.compactView = compactView;
    this.eventHandler.updateData(this.records);
    this.renderListApp();
  }

  renderListApp(): void {
    const { tmplOpts, compactView, utility } = this;
    this.headerArray = this.getListHead();
    Object.assign(tmplOpts, this.templateOptions());
    utility.registerTemplateFunctions(tmplOpts);
    const file = compactView ? 'listViewMobile.vqtpl' : 'listViewTemplate.vqtpl';
    drawTemplate(file, tmplOpts, (markup) => {
      if (this.parentCont) this.applyTemplate(markup);
    });
  }

  protected getListHead(): HeaderEntry[] {
    const { viewMD: view, headerData, headerArrayContent: states, additionalData } = this;
    return headerEntries({ view, columns: headerData, states, additionalData });
  }

  /** Every option of the last drawing is set anew, also those that nothing is left for. */
  protected templateOptions(): Fields {
    const { headerArray, records, viewType, primaryKey, additionalData } = this;
    return {
      ...toolOptions(this),
      ...sortOptions(this),
      ...footOptions(this),
      headerCols: headerArray,
      rows: this.prepareRows(this.pageRecords()),
      groupedRows: undefined,
      NODATA: records.length > 0 ? undefined : noDataOption(this),
      viewType,
      primaryKey,
      additionalData,
    };
  }

  /** A list whose records have all come at once shows them page by page. */
  private pageRecords(): StoreRecord[] {
    const { start, limit } = this.actionParams;
    const isPaged = this.ptScope.store?.params.clientPagination === true;
    return isPaged ? this.records.slice(start, start + limit) : this.records;
  }

  prepareRows(records: StoreRecord[]): CellEntry[][] {
    const { primaryKey, context, viewMD, rowTempUrl } = this;
    return tableRows(records, {
      columns: this.shownColumns(),
      primaryKey,
      uniqueKeyOf: this.uniqueKeyOf,
      contextType: viewMD.FLD_CONTEXT_COLUMN === 'Y' ? context.getMenuRenderType() : '',
      isRaw: rowTempUrl !== '',
    });
  }

  protected shownColumns(): HeaderEntry[] {
    return this.headerArray;
  }

  /** Without a column that tells records apart, their numbers do. */
  readonly uniqueKeyOf = (record: StoreRecord): unknown =>
    record[String(this.additionalData.UNIQUE_COLUMN)] ?? record.REC_CURR;

  rowOf({ REC_CURR }: StoreRecord): HTMLElement | undefined {
    return ([...this.listBodyCont.children] as HTMLElement[]).find(({ dataset }) =>
      [dataset.gridRowindex, dataset.rowIndex].includes(String(REC_CURR)),
    );
  }

  /** Draws one more record below the others. */
  addRow(record: StoreRecord): void {
    const { tmplOpts, listBodyCont: body, eventHandler: dataStore } = this;
    const options = { ...tmplOpts, rows: this.prepareRows([record]) };
    $(body).children('.no-data').remove();
    if (this.rowTempUrl) {
      this.templateClass.renderListBody({ listBodyData: options, dataStore });
      return;
    }
    const file = this.compactView ? 'listCards.vqtpl' : 'listRowTemplate.vqtpl';
    drawTemplate(file, options, (markup) => $(body).append(markup));
  }

  applyTemplate(markup: string): void {
    const place = $(this.parentCont).empty().prop('innerHTML', markup);
    [this.listHeaderCont] = place.find('thead').get();
    this.listBodyCont = place.find('[data-item-id="vq_listBody"]')[0] as HTMLElement;
    this.markSelectedRows();
    if (this.rowTempUrl) {
      const { tmplOpts, eventHandler: dataStore } = this;
      this.createSortInfo();
      this.templateClass.renderListBody({ listBodyData: tmplOpts, dataStore });
      return;
    }
    this.renderColumnTemplates(this.records);
    if (this.compactSwitch.leaveTable()) return;
    this.enliven();
  }

  /** Draws cards when the table has become too wide. */
  leaveTable(): void {
    this.compactSwitch.leaveTable();
  }

  /** What only markup gets that stays on the screen. */
  protected enliven(): void {
    const { parentCont: elem, ptScope: view } = this;
    if (!this.compactView) letColumnsMove(this);
    this.createSortInfo();
    const { viewConf, portlet } = view;
    viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem });
    announceFirstDrawing(portlet, { viewConf, elem });
    announceToLaunch(viewConf.WIDGET_ID, view);
    if (this.viewType === 'CLASSIC_GRID') fixHeader(this);
    enableKeyNavigation(this);
    this.collectDataCellNodes();
  }

  renderColumnTemplates(records: StoreRecord[], previous?: StoreRecord[]): void {
    const columns = this.headerArray.filter(({ FLD_COL_TEMPLATE }) => FLD_COL_TEMPLATE);
    if (columns.length === 0) return;
    const { templateClass, parentCont, headerData } = this;
    templateClass.renderColTemplate(parentCont, columns, records, headerData, previous);
  }

  /** The same records may come in another layout, where the selected ones still are selected. */
  private markSelectedRows(): void {
    this.eventHandler.markRows(this.ptScope.selectedData);
  }

  createSortInfo(): void {
    const { colID, sortDir } = this.actionParams;
    this.sortInfo = colID === 'ALL' ? undefined : { field: colID, direction: sortDir };
    $(this.parentCont)
      .find('th, td')
      .removeClass('highlight-class')
      .filter((_, cell) => [cell.dataset.columnLinked, cell.dataset.itemId].includes(colID))
      .addClass('highlight-class');
  }

  markSortedColumn(): void {
    showSort(this.parentCont, this.actionParams);
  }

  /** Live changes of single values find their elements here. */
  collectDataCellNodes(records = this.records): void {
    const cells = new Map<string | undefined, HTMLElement>();
    for (const cell of this.listBodyCont.querySelectorAll<HTMLElement>('[data-binding="true"]')) {
      cells.set(cell.closest<HTMLElement>('[data-item-data]')?.dataset.itemData, cell);
    }
    for (const record of records) {
      const nodes: Record<string, HTMLElement | undefined> = Object.create(null);
      for (const { FLD_COLUMN_ID } of this.headerData) {
        nodes[FLD_COLUMN_ID] = cells.get(cellAddress(FLD_COLUMN_ID, record.REC_CURR));
      }
      this.dataCellNodes[String(this.uniqueKeyOf(record))] = nodes;
    }
  }

  // The columns on the screen

  headerCells(): HTMLElement[] {
    return $(this.parentCont).find<HTMLElement>('th[data-column-linked]').toArray();
  }

  arrangeColumns(columnIds: string[]): void {
    this.headerData = inOrder(this.headerData, columnIds, ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);
  }

  /** Cards have no head, so they keep the order from before. */
  recordColumnOrder(): void {
    if (!this.compactView && this.headerCells().length > 0) this.utility.updatePosition();
  }

  // What business code does with single rows and cells

  getCellElement(columnId: string, rowIndex: number | string): HTMLElement[] {
    return findCells(this, columnId, rowIndex);
  }

  updateListAppCellValue(columnId: string, rowIndex: number | string, value: unknown): void {
    setCell(this, columnId, rowIndex, value);
  }

  updateCellValueByColData(
    columnId: string,
    matches: ColumnMatch[],
    value: unknown,
    table?: Partial<TableDescription>,
  ): void {
    setMatchingCells(this, columnId, matches, value, table);
  }

  deleteRowInGrid(records: StoreRecord[], callbacks?: DeletionCallbacks): void {
    deleteRows(this, records, callbacks);
  }

  // From the first drawing to the last

  /** The element of the list stays, so its listeners are bound once. */
  protected bindHandlers(): void {
    bindHeaderEvents(this);
    bindColumnMenu(this);
    bindRowMenus(this);
    bindRowSelection(this);
    bindContextControls(this.parentCont, 'classicList', {
      context: this.context,
      recordAt: (element) => this.eventHandler.recordAround(element),
    });
  }

  end(): void {
    this.compactSwitch.end();
    this.filter.destroy();
    $(this.parentCont).off('.classicList');
  }
}

publish('vq.lib.listRenderer', ListRenderer);
