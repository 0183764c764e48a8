import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { listValueIn, readListAnswer, totalOf } from '#core/store/listAnswer';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import type { FilterChoice } from '#kit/lists/filters/filterObject';
import type { HeaderEntry } from '#kit/lists/headers';
import { ListColumns } from '#kit/lists/model/listColumns';
import { ListModel } from '#kit/lists/model/listModel';
import { TablePages } from '#kit/lists/model/tablePages';
import { type ActionParams, lacksRecords, withParam } from '#kit/lists/paging';
import type { SortDirection, SortOrder } from '#kit/lists/sorting';
import { sortedBy, unsorted } from '#kit/lists/sorting';
import type { CellEntry } from '#kit/lists/tableRows';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import type { ColumnState } from '#workspace/contract/listView';
import type { Column } from '#workspace/widgets/viewRecords';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import type { ColumnChoice } from '../../wrapper/columns';
import { ListFilter } from '../filters/listFilter';
import { bindContextControls } from '../shared/contextControls';
import { ListContext } from '../shared/listContext';
import type { ColumnMatch, TableDescription, UtilityOwner } from '../shared/listUtility';
import { ListUtility } from '../shared/listUtility';
import { highlightColumn, showSort } from '../shared/sortIcons';
import type { TableAnswer } from './listView';
import { PropertyContent } from './propertyContent';
import '../shared/templateFunctions';
import {
  type DeletionCallbacks,
  deleteRows,
  findCells,
  setCell,
  setMatchingCells,
} from './cellOperations';
import { letColumnsMove } from './columns/columnDrag';
import { bindColumnMenu, toggleColumn } from './columns/columnMenu';
import { showLines } from './columns/showColumn';
import { CompactSwitch } from './compactSwitch';
import { bindHeaderEvents, sortByTap, type Tap } from './headerEvents';
import { fixHeader, fixMarkedHeader } from './headerFixing';
import { enableKeyNavigation } from './keyNavigation';
import type { ListView } from './listView';
import { ListEventHandlers } from './rowEvents';
import { bindRowMenus, disableActions } from './rowMenus';
import { bindRowSelection } from './rowSelection';
import { TableContent } from './tableContent';
import { noDataOption } from './tableOptions';
import '../shared/listPages.css';
import '../shared/listTable.css';

declare global {
  interface VqLib {
    listRenderer: typeof ListRenderer;
  }
}

/** Draws the server's answers as a table, and keeps that up to date. */
export class ListRenderer implements UtilityOwner {
  readonly ptScope: ListView;
  readonly model: ListModel;
  readonly paging: TablePages;
  declare columns: ListColumns;
  readonly filter: ListFilter;
  readonly context: ListContext;
  readonly utility = new ListUtility(this);
  readonly templateClass: ListTemplateView;
  /** Finds the records of the rows. */
  readonly eventHandler: ListEventHandlers;
  protected readonly content: TableContent;
  private readonly compactSwitch: CompactSwitch;

  /** The template of the table reads these fields. */
  readonly tmplOpts: Fields = {};
  readonly pageVisible = 5;
  config?: TableAnswer;
  headerArray: HeaderEntry[] = [];
  sortInfo?: ListModel['sortInfo'];
  /** True if each record is shown as a card. Cards have no columns. */
  compactView = false;
  /** A template for the whole row, which replaces the cells, or the empty text. */
  rowTempUrl: string;
  listHeaderCont?: HTMLElement;
  declare listBodyCont: HTMLElement;
  /** The record of the latest long press, for business code. */
  rowData?: StoreRecord;
  colId?: string;
  colValue?: unknown;
  /** The direction of a key that has led beyond the rows, until the next page is there. */
  turnedByKey?: 'up' | 'down';

  constructor({ scope: view }: { scope: ListView }) {
    const { md, elem, viewMd: viewMD, settings } = view;
    this.ptScope = view;
    this.rowTempUrl = settings.rowTemplate;
    this.filter = new ListFilter(
      {
        md,
        filterContainer: elem,
        filterForms: 'classic',
        filterColumns: () => this.headerArray,
        loadFirstPage: () => view.refresh(),
      },
      view,
    );
    this.model = new ListModel(view, {
      filters: this.filterClass,
      cover: (text) => view.cover(text),
      accumulates: () => view.accumulate === true,
      listeners: { postupdate: view.postupdate },
    });
    this.paging = new TablePages(this.model);
    this.initColHeaders();
    this.content = new (settings.viewType === 'PROPERTY' ? PropertyContent : TableContent)(this);
    this.context = new ListContext({ contextMenu: md.md.CONTEXT_MENU_LIST, viewMD, parent: view });
    this.templateClass = new ListTemplateView(this);
    if (this.rowTempUrl) this.templateClass.instantiateBindingHandlers();
    view.own(() => this.templateClass.dropAwaitedRows());
    this.eventHandler = new ListEventHandlers(view);
    this.compactSwitch = new CompactSwitch(this, view);
    this.bindHandlers();
  }

  // Business code and the store use the parts through the following members.

  /** This element contains all of the list's own markup, which is drawn again for each answer. */
  get parentCont(): HTMLElement {
    return this.ptScope.elem;
  }

  get viewType(): string | undefined {
    return this.model.settings.viewType;
  }

  get records(): StoreRecord[] {
    return this.model.records;
  }

  set records(records: StoreRecord[]) {
    this.model.records = records;
  }

  get additionalData(): Fields {
    return this.model.additionalData;
  }

  get recordsCount(): number {
    return this.model.total;
  }

  get pages(): number {
    return this.paging.pages;
  }

  get perPage(): number {
    return this.model.settings.perPage;
  }

  get initialRecords(): number {
    return this.model.settings.initialRecords;
  }

  get selectedPageNumber(): number {
    return this.paging.selectedPageNumber;
  }

  set selectedPageNumber(page: number) {
    this.paging.selectedPageNumber = page;
  }

  get maintainPageNumber(): boolean {
    return this.paging.maintainPageNumber;
  }

  set maintainPageNumber(isKept: boolean) {
    this.paging.maintainPageNumber = isKept;
  }

  get actionParams(): ActionParams {
    return this.model.paging;
  }

  get sortOrder(): SortOrder {
    return this.model.paging;
  }

  get headerData(): Column[] {
    return this.columns.ordered;
  }

  get headerArrayContent(): ColumnState[] {
    return this.columns.states;
  }

  get dupHeaderArrayContent(): ColumnState[] {
    return this.columns.firstStates;
  }

  get filterClass() {
    return this.filter.filterClass;
  }

  get saveAsColFilters() {
    return this.filter.saveAsColFilters;
  }

  /**
   * The columns that identify a record: those in the request of business code, or else those in the
   * answer.
   */
  get primaryKey(): string[] {
    const asked = this.model.shownStore?.params.primaryKey;
    return isArray(asked) ? (asked as string[]) : this.ptScope.primaryKey;
  }

  prepareParams(): RequestParams {
    return this.paging.request();
  }

  updatePagenationParams(page: number | string): false | undefined {
    return this.paging.turnTo(page);
  }

  setFilteredData(...filters: Parameters<ListFilter['setFilteredData']>): void {
    this.filter.setFilteredData(...filters);
  }

  renderFilterForm(choice: FilterChoice): void {
    this.filter.renderFilterForm(choice);
  }

  getListHead(): HeaderEntry[] {
    return this.content.head();
  }

  prepareRows(records: StoreRecord[]): CellEntry[][] {
    return this.content.rows(records);
  }

  arrangeColumns(columnIds: string[]): void {
    this.columns.arrange(columnIds);
  }

  /** Forgets how the user has arranged the columns, and reads their metadata again. */
  initColHeaders(): void {
    this.columns = new ListColumns(this.ptScope.md);
  }

  updateShowHideColumns(
    columnId: string,
    _position: number | string,
    link: HTMLElement | JQuery,
  ): void {
    toggleColumn(this, columnId, $(link)[0] as HTMLElement);
  }

  headerCells(): HTMLElement[] {
    return $(this.parentCont).find<HTMLElement>('th[data-column-linked]').toArray();
  }

  // Paging and sorting

  /** Returns the first page without an order. */
  setDefaultAddParams(): ActionParams {
    return this.model.firstPage(unsorted);
  }

  getParamValue(key: string): unknown {
    return this.actionParams[key as keyof ActionParams];
  }

  /** Changes the page or the order for the next request, and if asked to also for the template. */
  updateAddParams(key: string, value: unknown, isShown?: boolean): void {
    this.model.paging = withParam(this.actionParams, key, value);
    if (isShown) this.setParams(key, value);
  }

  /** Sets a field that the template of the table reads. */
  setParams(name: string, value: unknown): void {
    this.tmplOpts[name] = value;
  }

  columnSorting(event: Tap, element: HTMLElement | JQuery, isEntry = false): void {
    sortByTap(this, event, $(element)[0] as HTMLElement, isEntry);
  }

  /** Requests a page. Returns false if the list does not have it. */
  showPage(pageNo: number): boolean {
    const { ptScope: view, model, pages: totalPage } = this;
    if (model.isRunning || pageNo < 1 || pageNo > totalPage) return false;
    view.rearrange({ currentPage: pageNo });
    view.showFromTop();
    const change = { pageNo, widgetId: view.widgetId, totalPage, recordsPerPage: view.perPage };
    view.viewConf.raiseEvent(VWEC.PAGE_CHANGE, change);
    return true;
  }

  sortBy(columnId: string, direction: SortDirection): void {
    this.paging.setOrder(sortedBy(columnId, direction));
    this.ptScope.rearrange();
  }

  endSort(): void {
    this.paging.setOrder(unsorted);
    this.ptScope.refresh();
  }

  createSortInfo(): void {
    this.sortInfo = this.model.sortInfo;
    showSort(this.parentCont, this.model.paging);
    if (this.sortInfo) highlightColumn(this.parentCont, this.sortInfo.field);
  }

  // Drawing

  /** Draws an answer of the server. */
  initalizeRenderer(answer: TableAnswer): void {
    const total = totalOf(listValueIn(answer.md));
    this.config = answer;
    this.paging.show({ ...readListAnswer<StoreRecord>(answer.md), total });
    this.drawAgain(Boolean(answer.compactView));
    if (!this.content.hasPages) this.askForRest();
  }

  private askForRest(): void {
    const { ptScope: view, model } = this;
    const { records, total } = model;
    const { params } = view.getStore() ?? {};
    if (!lacksRecords(records.length, total, params?.limit)) return;
    model.pageSize = total;
    view.doAjax({ ...params, start: 0, limit: total }, view.callback);
  }

  /** Reads the user's changes to the columns, for saved views and for rows that are added later. */
  noteColumns(): void {
    this.noteOrder();
    this.headerArray = this.getListHead();
  }

  /** Returns the id of the column at an index, also for cards, which have no header. */
  columnAt(index: number | string): string | undefined {
    return this.headerArray.find(({ TH_INDEX }) => TH_INDEX === Number(index))?.COL_ID;
  }

  /** Business code shows and hides the columns of cards with this, since these have no menu for it. */
  showInCards({ columnId, index = '' }: ColumnChoice, isShown: boolean): void {
    const id = columnId || (index !== '' && this.columnAt(index));
    if (id) showLines(this, id, isShown);
  }

  /** Cards have no header from which to read the order, so the last one stays. */
  private noteOrder(): void {
    const hasHeader = !this.compactView && this.headerCells().length > 0;
    if (hasHeader && this.content.isArrangeable) this.utility.updatePosition();
  }

  /** Draws the same records again in this layout. */
  drawAgain(compactView: boolean): void {
    this.ptScope.keptFocus.note();
    this.noteOrder();
    this.compactView = compactView;
    this.ptScope.compactView = compactView;
    this.eventHandler.updateData(this.records);
    this.renderListApp();
  }

  renderListApp(): void {
    const { tmplOpts, compactView, utility } = this;
    this.headerArray = this.getListHead();
    Object.assign(tmplOpts, this.content.options());
    utility.registerTemplateFunctions(tmplOpts);
    const file = compactView ? 'listViewMobile.vqtpl' : 'listViewTemplate.vqtpl';
    this.ptScope.draw(file, tmplOpts, (markup) => {
      if (compactView && !markup) this.compactSwitch.stayTable();
      else this.applyTemplate(markup);
      if (!this.rowTempUrl) this.ptScope.keptFocus.giveBack();
    });
  }

  /** Business code may also ask before the list is drawn. */
  rowOf(rowIndex: unknown): HTMLElement | undefined {
    const rows = $(this.listBodyCont).children<HTMLElement>().toArray();
    return rows.find(({ dataset }) =>
      [dataset.gridRowindex, dataset.rowIndex].includes(String(rowIndex)),
    );
  }

  private get rowFile(): string {
    return this.compactView ? 'listCards.vqtpl' : 'listRowTemplate.vqtpl';
  }

  /** Calls back when `addRow` can draw at once. */
  loadRowTemplate(loaded: () => void): void {
    const { rowTempUrl: url, templateClass } = this;
    const folder = url ? templateClass.getBasePath(url) : vq.util.getFWTemplatePath();
    const file = templateClass.isFile(url) ? templateClass.getFileUrl(url) : url;
    vq.templateManager.createTemplate(file || this.rowFile, undefined, folder).getRawTpl(loaded);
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
    this.ptScope.draw(this.rowFile, options, (markup) => {
      $(body).append(markup);
      this.renderColumnTemplates([record]);
    });
  }

  /** Shows the text for an empty list when the last row has been removed. */
  tellIfEmpty(): void {
    const body = $(this.listBodyCont);
    if (body.children().length > 0) return;
    const cell = $('<td>').attr('colspan', String(this.tmplOpts.colLen)).text(noDataOption(this));
    $('<tr class="no-data">').append(cell).appendTo(body);
  }

  applyTemplate(markup: string): void {
    const container = $(this.parentCont).empty().prop('innerHTML', markup);
    this.templateClass.dropAwaitedRows();
    [this.listHeaderCont] = container.find('thead').get();
    this.listBodyCont = container.find('[data-item-id="vq_listBody"]')[0] as HTMLElement;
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

  /** Draws cards if the table has become too wide. */
  compactViewValidationOnload(): void {
    this.compactSwitch.leaveTable();
  }

  /**
   * Completes markup that stays on the screen. A table that is replaced by cards does not need
   * this.
   */
  protected enliven(): void {
    const { parentCont: elem, ptScope: view } = this;
    this.createSortInfo();
    const { viewConf, portlet } = view;
    viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem });
    announceFirstDrawing(portlet, { viewConf, elem });
    announceToLaunch(viewConf.WIDGET_ID, view);
    if (!this.compactView) {
      letColumnsMove(elem, () => this.noteColumns());
      if (this.viewType === 'CLASSIC_GRID') fixMarkedHeader(this);
    }
    disableActions(elem, view.settings);
    enableKeyNavigation(this);
  }

  renderColumnTemplates(records: StoreRecord[], previous?: StoreRecord[]): void {
    const columns = this.headerArray.filter(({ TEMPLATE_CONFIG }) => TEMPLATE_CONFIG);
    if (columns.length === 0) return;
    const { templateClass, parentCont, headerData } = this;
    templateClass.renderColTemplate(parentCont, columns, records, headerData, previous);
  }

  /** The same records may be drawn in another layout, where the selection must be visible again. */
  private markSelectedRows(): void {
    this.eventHandler.markRows(this.ptScope.selectedData);
  }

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

  setFixedHeaderView(position: string, columns: number | string): void {
    fixHeader(this.parentCont, position, columns);
  }

  deleteRowInGrid(records: StoreRecord[], callbacks?: DeletionCallbacks): void {
    deleteRows(this, records, callbacks);
  }

  /** The element of the list is never replaced, so its listeners are bound only once. */
  protected bindHandlers(): void {
    bindHeaderEvents(this);
    bindColumnMenu(this);
    bindRowMenus(this);
    bindRowSelection(this);
    bindContextControls(this.ptScope, {
      context: this.context,
      recordAt: (element) => this.eventHandler.recordAround(element),
    });
  }
}

publish('vq.lib.listRenderer', ListRenderer);
