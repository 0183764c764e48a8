import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import type { ColumnFilter as AskedFilter } from '#kit/lists/filters/filterObject';
import type { FilterSlot } from '#kit/lists/filters/filterSlots';
import { addFilter } from '#kit/lists/filters/requestFields';
import { lookupFilter } from '#kit/lists/listRequest';
import { noDataText, notEntitledText } from '#kit/views/viewTexts';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { addQuickSearch } from '../../table/quickSearch';
import { ResponsiveTable } from '../../table/responsiveTable';
import type { TableCell, TableColumn } from '../../table/tableTypes';
import { UtilityDrawing } from '../../views/utilityDrawing';
import { startDrawing } from '../../views/utilityView';
import { ColumnFilter } from '../filter/columnFilter';
import type { ListUtility } from '../listUtility';
import { registerListView } from '../listViews';
import { ListPager } from '../paging/listPager';
import { type CellSource, createCell } from './cells';
import { keepRows } from './keptRows';
import { PageLoads, type PageStep } from './pageLoads';
import { RowBoxes } from './rowBoxes';
import { entriesIn } from './rowEntries';
import { listenToFields, listenToPresses } from './rowEvents';
import './listTable.css';

/** A form that shows the list passes this with it. */
export interface ListScope {
  fm?: {
    rowClickHandler(itemId: string, rowIndex: number, record: unknown): void;
    cellClickHandler(itemId: string, columnId: string, value: unknown, record: unknown): void;
    selectWidgetRowData(rows: unknown[], itemId: string): void;
  };
  config?: { itemId?: string };
  wpConfig?: { itemId?: string };
}

const usualPageSize = 45;

/** Shows the records of a list in a table, whose columns fold on a narrow screen. */
export class ListTable extends UtilityDrawing {
  declare utility: ListUtility;
  declare listViewMD: ViewMetadata;
  declare widgetID: string;
  declare id: string;
  declare parentId: string;
  declare perPage: number;
  parentScope?: ListScope;
  /** The records on the screen. */
  declare listData: StoreRecord[];
  declare storeAdditionalData: Fields;
  /** The store that the records on the screen come from. */
  store?: Store;
  /** The index of the first record on the screen among all records. */
  declare start: number;
  /** Counts from 0. */
  declare pageCount: number;
  /** The number of records on all pages. */
  declare count: number;
  declare table: ResponsiveTable;
  declare listTable: HTMLTableElement;
  declare visibleColsArray: HTMLTableCellElement[];
  declare wgtAllColumnArray: string[];
  boxes?: RowBoxes;
  declare filterEnabled: boolean;
  /** The user's filter that the records on the screen match. */
  declare filterParams: FilterSlot;
  /** A lookup shows only the records that match the text in its field. */
  private typedFilter?: AskedFilter;
  private filter?: ColumnFilter;
  private quickSearch?: HTMLElement;
  declare private pager: ListPager;
  declare loads: PageLoads;

  protected override _init(): void {
    const { utilityScope: utility } = this.options;
    this.utility = utility;
    this.listViewMD = utility.listViewMD;
    this.widgetID = utility.widgetID;
    this.id = utility.id;
    this.parentId = utility.parentId;
    this.perPage = utility.perPage || usualPageSize;
    this.parentScope = (utility.scope as ListScope | undefined) ?? undefined;
    this.listData = [];
    this.storeAdditionalData = {};
    this.start = 0;
    this.pageCount = 0;
    this.count = 0;
    this.filterEnabled = false;
    this.filterParams = {};
    this.loads = new PageLoads(this);
    this.pager = new ListPager(this);
    utility.config.drawing = this;
    this.createTable();
    this.loadPage(0);
  }

  get listStore(): StoreRecord[] {
    return this.listData;
  }

  /** Returns the id of the form's item that shows the list. */
  get formItemId(): string {
    const { wpConfig, config } = this.parentScope ?? {};
    return wpConfig?.itemId ?? config?.itemId ?? '';
  }

  /** Returns the columns in their order, without those that are never visible. */
  get columns(): ColumnRecord[] {
    return this.utility.columnArray.filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y');
  }

  createTable(): void {
    LOGGER.info('Entered into create Table: ', this.id);
    this.markTabs();
    this.beginTable();
    const { parent } = this.options;
    const { multiView } = this;
    this.table = new ResponsiveTable(this, {
      columns: this.columns.map(toTableColumn),
      kept: Number(multiView?.defaultNumberOfColumns) || undefined,
      lead: this.boxes?.createAllRowsBox(),
      opensAll: this.opensAllRows,
      onToggle: (row, isOpen) => this.markOpenRow(row, isOpen),
      onTap: this.options.isLookup ? (row) => this.boxes?.pick(row) : undefined,
    });
    this.listTable = this.table.element;
    this.listTable.id = `${this.parentId}-data-grid`;
    this.listTable.dir = this.utility.rtlTableDirection;
    this.visibleColsArray = this.table.shownHeaders;
    this.wgtAllColumnArray = this.columns.map(({ COL_ID }) => COL_ID);
    parent.append(element('div', { class: 'list-scroller side-scroller' }, this.listTable));
    listenToFields(this, this.listTable);
    askAboutRows(this, entriesIn(this));
    this.finishTable();
  }

  /** Business code decides how the tabs around the list look. */
  private markTabs(): void {
    const tabs = this.options.parent.closest('.defineLayout-TAB');
    const { Type_TabPanel, Type_Accordion } = this.multiView ?? {};
    if (Type_TabPanel !== true && Type_Accordion !== true) return;
    tabs?.classList.toggle('onlyAccordion', Type_Accordion === true);
    tabs?.classList.toggle('onlyTab', Type_Accordion !== true);
  }

  protected get opensAllRows(): boolean {
    return false;
  }

  protected beginTable(): void {
    this.boxes = RowBoxes.for(this);
    this.raise(VWEC.BEFORE_TEMPLATE_LOAD, this.listViewMD);
  }

  protected finishTable(): void {
    this.boxes?.listen();
    listenToPresses(this);
    this.raise(VWEC.AFTER_TEMPLATE_LOAD, this.listTable);
  }

  private markOpenRow(row: HTMLTableRowElement, isOpen: boolean): void {
    for (const { classList } of this.listTable.rows) classList.remove('selectColor');
    row.classList.toggle('selectColor', isOpen);
  }

  /** Returns the fields that the list sends for a page, before the user's filter. */
  generateParams(page = this.pageCount): RequestParams {
    const { utility, multiView, listViewMD: viewMd, widgetID: widgetId, perPage: limit } = this;
    const { scope, extraParamsHandler, extraParams } = utility;
    const fields = { start: page * limit, limit, ...utility.getSortable() };
    const handlers = { multiView, scope, extraParamsHandler, extraParams };
    const request = viewRequest(touchRequests.records, { widgetId, viewMd, ...handlers, fields });
    if (this.options.isLookup) this.typedFilter ??= lookupFilter(widgetId, request);
    if (this.typedFilter) addFilter(request, { ...this.typedFilter });
    return request;
  }

  /** Loads the page on the screen again. */
  createStore(): void {
    this.loadPage(this.pageCount);
  }

  /** Loads a page, or the first one if the user has changed the filter. */
  loadPage(page: number): void {
    const filter = this.readFilter();
    const isSame = JSON.stringify(filter) === JSON.stringify(this.filterParams);
    this.loads.take({ page: isSame ? page : 0, filter });
  }

  /** Shows the answer for a page. Only then does the list move on to that page. */
  show(store: Store, { page, filter }: PageStep, records: StoreRecord[], data?: Fields): void {
    const isSame = store === this.store;
    const restore = isSame ? keepRows(this) : undefined;
    this.store = store;
    this.utility.store = store;
    this.pageCount = page;
    this.start = page * this.perPage;
    this.filterParams = filter;
    this.filter?.mark(!isEmpty(filter));
    this.postLoad(records, data);
    restore?.();
    // The page's records have gone since, and an empty page offers no way back.
    if (page > 0 && records.length === 0) this.loadPage(0);
  }

  /** Shows these records, and the control for the other pages. */
  postLoad(records: StoreRecord[], additionalData?: Fields): void {
    this.listData = records;
    this.storeAdditionalData = additionalData || {};
    this.count = Number(this.store?.getTotalCount()) || 0;
    this.createTableBody();
    this.table.showFooter();
    this.pager.show();
    // This setting is for one list only, and the boxes have read it.
    delete this.listViewMD.FLD_SELECTION_TYPE_LOOKUP;
  }

  createTableBody(): void {
    const { listData, table, boxes, listViewMD } = this;
    if (listData.length === 0) {
      const isRefused = Object.hasOwn(this.storeAdditionalData, 'ENTL_ERROR');
      table.showNote(plainText((isRefused ? notEntitledText : noDataText)(listViewMD)));
      return;
    }
    const rows = table.showRows(
      listData.map((record, index) => ({
        index,
        cells: this.createCells(record, index),
        lead: boxes?.createBox(record, index),
      })),
    );
    for (const [index, row] of rows.entries()) {
      const { REC_ID: _id, TOTAL_COUNT: _total, ...fields } = listData[index] as StoreRecord;
      Object.assign(row, { REC_CURR: fields.REC_CURR });
      row.dataset.json = JSON.stringify(fields);
    }
    boxes?.markAllRowsBox();
  }

  protected createCells(record: StoreRecord, _index: number): TableCell[] {
    return this.columns.map((column) => {
      const { COL_ID, DATA_TYPE } = column;
      const value = record[COL_ID];
      const source = { type: DATA_TYPE, value, column, record, template: this.templateOf(COL_ID) };
      return { content: this.processColumnData(source), value };
    });
  }

  /** Returns the template of a column's cells, if the metadata names one. */
  protected templateOf(columnId?: string): string | undefined {
    const columns = this.listViewMD.FLD_COLUMN_LIST || [];
    const column = columns.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === columnId);
    return column?.TEMPLATE_CONFIG || column?.FLD_COL_TEMPLATE;
  }

  processColumnData(source: CellSource): Node | string {
    return createCell(this, source);
  }

  /** The table hears of all elements in its rows, so this only serves rows that a script shows elsewhere. */
  bindRowEvents(rows: HTMLElement | JQuery): void {
    for (const element of $(rows as HTMLElement)) {
      if (!this.listTable.contains(element)) listenToFields(this, element);
    }
  }

  /** Closes the row that the user has opened, unless it is this one. */
  collapseActiveRow(row: HTMLTableRowElement): void {
    const active = this.listTable.querySelector<HTMLTableRowElement>('tr.selectColor');
    if (!active || active === row) return;
    active.classList.remove('selectColor');
    this.table.toggle(active, false);
  }

  /** Adds the filter by column, if any column can be filtered. */
  createColumnFilter(): void {
    if (this.filter) return;
    this.filter = ColumnFilter.for(this, () => this.loadPage(0));
    this.filterEnabled = this.filter !== undefined;
  }

  /** While the user's text can't be read, the earlier filter stays in force. */
  private readFilter(): FilterSlot {
    return this.filter?.read() ?? this.filterParams;
  }

  /** Adds the user's filter to a request of business code. */
  attachFilterParams(request: RequestParams): RequestParams {
    const filter = this.readFilter();
    if (!isEmpty(filter)) addFilter(request, filter);
    return request;
  }

  getActualListData(columnId: string): string | undefined {
    return this.utility.columnArray.find(({ COL_ID }) => COL_ID === columnId)?.LIST_DATA;
  }

  /** Adds a line above the table that searches the rows on the screen. */
  filterByColumn(): void {
    if (this.quickSearch) return;
    this.quickSearch = addQuickSearch(this, this.table, this.parentId);
    listen(this, this.quickSearch, 'input change', () => this.boxes?.markAllRowsBox());
  }
}

const ListStart = startDrawing(ListTable);

const toTableColumn = ({
  COL_ID,
  LIST_DATA,
  DATA_TYPE,
  HIDDEN_IND,
}: ColumnRecord): TableColumn => ({
  id: COL_ID,
  title: LIST_DATA,
  type: DATA_TYPE,
  isHidden: HIDDEN_IND !== 'N',
});

registerListView(['LIST', 'PAGING', 'ADVGROUP'], ListStart);
publish('init.listView', ListTable);
publish('vq.lib.view.List', ListStart);
