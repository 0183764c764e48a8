import { leaving } from '#core/leaving/leaving';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { steadyTaps } from '#kit/document/gestures/steadyTaps';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { requestedOrder } from '#kit/lists/columnRecords';
import { addFilter } from '#kit/lists/filters/requestFields';
import { lookupFilter } from '#kit/lists/listRequest';
import { pageSizes } from '#kit/lists/paging';
import { isSingle } from '#kit/lists/selection';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { preferences } from '#metadata/preferences/preferences';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { createBottomBar } from '../../views/shared/bottomButtons';
import { type ColumnChange, cellsInRow, keepInput, recordOf } from '../../views/shared/recordMarks';
import { RecordPages } from '../../views/shared/recordPages';
import { type AtElement, RecordView } from '../../views/shared/recordView';
import {
  createViewElement,
  noDataMessage,
  viewHeading,
  viewTitle,
} from '../../views/shared/viewParts';
import { choosePage, keepPage, type PagedView, paginateTable, takePage } from '../pages';
import { type ColumnOrder, listenToHead, sortBy } from '../table/sorting';
import { messageRow } from '../table/tableCells';
import { type TableColumn, tableColumns } from '../table/tableColumns';
import { headBoxCell, headRows, markOrder } from '../table/tableHead';
import {
  type ColumnFilter,
  columnFilter,
  createFilterRow,
  filterInput,
  filterTexts,
  markWrongFilters,
  showFilterTexts,
  takesKey,
  typedFilters,
} from './filterRow';
import { ListRows } from './listRows';
import { propertyCells, propertyColumns } from './propertyList';
import { RowBoxes } from './rowBoxes';
import { RowChanges } from './rowChanges';
import { type FilterEntry, UserFilters } from './userFilters';
import './listView.css';

type Event = JQuery.TriggeredEvent;

/** In milliseconds. A second click on a menu's entry within this time is a mistake. */
const menuPause = 300;

/** Shows records in a table, page by page. The user filters, sorts and ticks them. */
export class ListView extends RecordView implements PagedView {
  /** True where the list serves a lookup, which takes the record that the user clicks. */
  ISLOOKUP?: boolean;
  declare grid: HTMLTableElement;
  declare viewFilters: Record<string, ColumnFilter>;
  declare filterExists: boolean;
  declare cMenu: ReturnType<WidgetMetadata['getContextMenu']>;
  /** Empty when the rows have no check boxes. */
  declare selectionModel: string;
  declare perPage: number;
  declare count: number;
  declare currentPage: number;
  declare paginationId: string;
  paginationSelector?: JQuery;
  declare paginationTriggered: boolean;
  /** Maps the former numbers of the rows to their present ones. */
  declare alterSelectedDataMap: Record<string, number>;
  declare columns: TableColumn[];
  declare rows: ListRows;
  declare boxes: RowBoxes;
  declare private filters: UserFilters;
  /** What stood in the row of filters when they were last applied. */
  declare private appliedTexts: string;
  declare private changes: RowChanges;

  override initialize(): void {
    const { md } = this;
    const view = md.getViewMD() ?? {};
    const isProperty = view.FLD_VIEW_TYPE === 'PROPERTY';
    this.columns = isProperty ? propertyColumns(md) : tableColumns(md);
    this.viewFilters = Object.fromEntries(
      this.columns.map((column) => [column.id, columnFilter(column)]),
    );
    const canFilter = Object.values(this.viewFilters).some(({ filterEnabled }) => filterEnabled);
    this.filterExists = view.FLD_FILTER_IND === 'Y' && canFilter;
    this.cMenu = md.getContextMenu();
    this.selectionModel = isProperty || this.ISLOOKUP ? '' : (view.FLD_SELECTION_TYPE ?? '');
    this.perPage = pageSizes(view, preferences.getDefaultRecsPerPage()).perPage;
    this.count = 0;
    this.currentPage = 1;
    this.alterSelectedDataMap = {};
    this.rows = new ListRows(this, {
      columns: this.columns,
      hasBoxes: this.selectionModel !== '',
      menu: this.cMenu,
      createCells: isProperty ? propertyCells(md) : undefined,
    });
    this.filters = new UserFilters();
    this.changes = new RowChanges(this);
    this.createTable();
    this.boxes = new RowBoxes(this);
    this.bindTable();
    this.load();
  }

  private createTable(): void {
    const { md, columns, cMenu, selectionModel } = this;
    const others: HTMLTableCellElement[] = [];
    if (cMenu.length > 0) others.push(element('td'));
    if (selectionModel) others.push(isSingle(selectionModel) ? element('td') : headBoxCell());
    const filters = this.filterExists ? [createFilterRow(columns, others.length)] : [];
    this.grid = element(
      'table',
      { class: 'web-table', 'aria-label': viewTitle(this) },
      element('thead', {}, ...headRows(columns, [], others)),
      element('tbody', {}, ...filters),
    );
    this.area = element('div', { class: 'web-table-scroller side-scroller' }, this.grid);
    this.paginationId = `${this.WIDGET_ID}_${md.getViewId()}_pagination`;
    const bar = createBottomBar(this, { POSITIVE_BUTTONS: 'btn-pos', NEGATIVE_BUTTONS: 'btn-neg' });
    const root = createViewElement(this);
    root.append(...viewHeading(this, { byHeader: true }), this.area, bar);
    this.mount(root);
    // A tap inside the list does its work before the filter that the user leaves is applied.
    steadyTaps(root);
    this.appliedTexts = filterTexts(this.grid);
  }

  private bindTable(): void {
    const { grid } = this;
    listenToHead(this, grid, (head, order) => this.handlesort(head, order));
    listen(this, grid, 'keypress', filterInput, (event) => this.handleNumericFilter(event));
    listen(this, grid, 'keydown', filterInput, (event) => {
      if (event.key !== 'Enter') return;
      // Otherwise the key would also press a button of the question that may open.
      event.preventDefault();
      const wrong = this.markWrongFilters();
      if (wrong) wrong.focus();
      else this.chooseFilters();
    });
    listen(this, grid, 'click', '[menu-id]', (event) => this.handleContextClick(event));
    if (this.ISLOOKUP) {
      this.bindLookup();
      return;
    }
    // In a lookup, the tap that leaves a filter may choose a record, which has to stay where it is.
    listen(this, grid, 'focusout', filterInput, ({ originalEvent, currentTarget }) => {
      const next = (originalEvent as FocusEvent).relatedTarget as Element | null;
      // The request covers the page, so a tap on something outside the list would be lost.
      const staysHere = !next || (this.getCmp() as Element).contains(next);
      if (staysHere) this.delays.run(0, () => this.leaveFilter(currentTarget));
    });
  }

  private bindLookup(): void {
    const { grid } = this;
    const row = 'tbody > [record_curr]';
    const choose = ({ currentTarget }: Event) =>
      this.viewConf.raiseEvent(VWEC.SELECTION_CHANGE, recordOf(currentTarget, this.store));
    grid.classList.add('web-table--lookup');
    listen(this, grid, 'click', row, choose);
    listen(this, grid, 'keydown', row, (event) => {
      if (event.key === 'Enter' && event.target === event.currentTarget) choose(event);
    });
  }

  /** A lookup asks only for the records with the text that the user has typed into its field. */
  private load(): void {
    const { md, WIDGET_ID, perPage: pageSize } = this;
    const request = {
      ...requestedOrder(md.getViewMD() ?? {}),
      ...viewRequest(webRequests.businessCode, this.requestSource),
    };
    const typed = lookupFilter(WIDGET_ID, request);
    if (typed) addFilter(request, { ...typed });
    this.records = new RecordPages(this, {
      request,
      pageSize,
      show: (records) => this.loadData(records),
      fail: () => {
        this.filters.takeBack();
        keepPage(this);
      },
    });
  }

  loadData(records: StoreRecord[]): void {
    this.filters.keep();
    if (!takePage(this)) return;
    this.boxes.restore();
    markOrder(this.grid, this.store?.params ?? {});
    this.rows.draw(records, (rows) => {
      $(this.recordRows).remove();
      this.appendRows(rows);
      this.boxes.show();
    });
  }

  get recordRows(): HTMLTableRowElement[] {
    return [...this.grid.querySelectorAll<HTMLTableRowElement>('tbody > [record_curr]')];
  }

  /** Shows these rows below the others, or a message when there are none at all. */
  appendRows(rows: HTMLTableRowElement[]): void {
    const [body] = this.grid.tBodies;
    $(this.grid).find('tbody > .NO_DATA_MSG').remove();
    body?.append(...rows);
    if (this.ISLOOKUP) for (const row of rows) row.tabIndex = 0;
    if (this.recordRows.length === 0) body?.append(messageRow(noDataMessage(this)));
  }

  handlesort(_head: Element | undefined, order: ColumnOrder): void {
    this.paginationTriggered = false;
    sortBy(this, order);
  }

  paginateTable(): void {
    paginateTable(this);
  }

  handlePaginationClick(page: number, click?: JQuery.TriggeredEvent): void {
    choosePage(this, page, click);
  }

  handleNumericFilter(event: Event): boolean {
    return takesKey(event, this.viewFilters);
  }

  /** The app may only have finished what the user types, who then is still there. */
  private leaveFilter(input: Element): void {
    const isApplied = filterTexts(this.grid) === this.appliedTexts;
    if (document.activeElement === input || this.markWrongFilters() || isApplied) return;
    this.chooseFilters();
  }

  /** A user who has entered something into the records is asked before, and sees the earlier filters until they agree. */
  private chooseFilters(): void {
    const { grid, appliedTexts } = this;
    const texts = filterTexts(grid);
    const apply = () => {
      showFilterTexts(grid, texts);
      this.applyFilters();
    };
    if (leaving.isHeldBack(apply, this.getCmp() as Element, true))
      showFilterTexts(grid, appliedTexts);
    else this.applyFilters();
  }

  private markWrongFilters(): HTMLInputElement | undefined {
    return markWrongFilters(this.grid, this.viewFilters);
  }

  /** Asks for the first page of the records that match the user's filters. */
  private applyFilters(): void {
    this.appliedTexts = filterTexts(this.grid);
    this.paginationTriggered = false;
    this.updateParams(this.getFilterParams());
    this.reloadData();
  }

  /** Removes the earlier filters from the next request, and returns the fields of those typed now. */
  getFilterParams(): RequestParams {
    return this.filterFields(typedFilters(this.grid, this.viewFilters));
  }

  /** Replaces the user's filters in the next request. The caller reloads. */
  addFilter(entries?: FilterEntry[]): void {
    const given = isArray(entries) ? entries : [];
    const fields = this.filterFields(given);
    this.updateParams(given.length > 0 ? { ...fields, IS_FILTER_FORM: true } : fields);
  }

  private filterFields(entries: FilterEntry[]): RequestParams {
    const params = this.store?.params ?? {};
    this.filters.clear(params);
    return this.filters.fieldsOf(entries, params);
  }

  override handleClick({ currentTarget }: AtElement): void {
    // In a lookup the whole row is one button.
    if (this.ISLOOKUP) return;
    const { record, columnId } = this.markOf(currentTarget);
    const isLink = currentTarget.matches('.drilldown');
    this.viewConf.raiseEvent(isLink ? VWEC.DRILL_DOWN : VWEC.CELL_ACTION, { record, columnId });
  }

  override handleInputChange({ currentTarget }: AtElement): void {
    const mark = this.markOf(currentTarget);
    const { record, columnId } = mark;
    if (!record) return;
    keepInput(currentTarget, mark);
    const setData = (changes: unknown) => this.setColumnData(record, changes);
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, { record, columnId, setData });
  }

  handleContextClick(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    const entry: HTMLElement = event.currentTarget;
    if (entry.dataset.isPaused) return;
    entry.dataset.isPaused = 'true';
    this.delays.run(menuPause, () => delete entry.dataset.isPaused);
    this.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, {
      record: recordOf(entry, this.store),
      MENU_ID: entry.getAttribute('menu-id') ?? '',
    });
  }

  override setModifiedColumn(record: StoreRecord, change: ColumnChange): void {
    this.setGridModifiedColumn(record, change);
    const { columnId } = change;
    this.rows.format(this.cellsOf(cellsInRow, record, columnId), record, columnId);
  }

  toggleAllCheckBoxState(isTicked: boolean): void {
    this.boxes.setAll(isTicked);
  }

  /** Adds a row that shows the values. Its record is empty. */
  addRow(values: StoreRecord = {}): void {
    const columns = Object.keys(this.store?.getAt(0) ?? {});
    this.changes.add(values, Object.fromEntries(columns.map((column) => [column, ''])));
  }

  appendRow(values: StoreRecord = {}): void {
    this.changes.add(values, values);
  }

  deleteRow(): void {
    this.changes.removeRows();
  }

  deleteAppendedRow(): void {
    this.changes.removeRecords();
  }

  manipulateElements(): void {
    const numbers = this.changes.numberRows();
    const isSelected = (this.store?.getSelectedData().length ?? 0) > 0;
    this.alterSelectedDataMap = isSelected ? numbers : {};
  }
}

for (const VIEW_TYPE of ['LIST', 'CLASSIC_GRID', 'PAGING', 'PROPERTY', 'ADVGROUP'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, ListView);
}
publish('vq.lib.view.listview', ListView);
