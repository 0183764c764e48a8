import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { noticeIn } from '#kit/document/notices/noticeIn';
import type { SortDirection } from '#kit/lists/sorting';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { ListState, ListView } from '#workspace/contract/listView';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import { mask, unmask } from '../../../toolkit/masks/mask';
import type { Panel } from '../../../toolkit/panel/panel';
import { gridIdOf } from '../../../widgets/header/headerId';
import { codesOf } from '../../records/requestSource';
import type { FilterRow, GridFilterPlugin } from '../filters/filterTypes';
import type { NarrowColumnModel } from '../narrow/narrowColumns';
import { GridStore, type GridStoreSettings, type RecordField } from '../store/gridStore';
import { CurrencyMenu } from './currencyMenu';
import { DynamicColumnHeaderPlugin } from './dynamicColumnHeaderPlugin';
import { FilterFields } from './filterFields';
import {
  type ColumnsState,
  columnStatesIn,
  columnsState,
  type GridState,
  gridState,
} from './gridState';
import type { ListGridSettings, ListOwner } from './listGridTypes';
import { ListGridView } from './listGridView';
import { LoadSteps } from './loadSteps';
import { PageLoader } from './pageLoader';
import { askAboutEdits } from './rowEntries';
import { readStoredDate } from './storedDate';
import { takeStoredState } from './storedState';
import './listGrid.css';

/** The members of a list that code for all bindings uses. */
type ListOperations = Pick<
  ListView,
  | 'refresh'
  | 'sortColumn'
  | 'getCurrentPage'
  | 'getListState'
  | 'getSelectedData'
  | 'getModifiedData'
>;

/**
 * The base of all grids with the records of a widget. It loads them with the fields that the widget adds, and runs
 * the steps of each load. A subclass sets its differences in `derive`.
 */
export class ListGrid extends GridPanel implements ListOperations {
  /** A script may put a list of its own into any panel. */
  override owner?: Panel & Partial<ListOwner>;
  declare store: GridStore;
  declare view: ListGridView;
  declare widgetId: string;
  view_id?: string;
  systemViewId?: string;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  bundle?: string;
  emptyText?: string;
  loadingMsg?: string;
  recordType?: RecordField[];
  sortConfig?: ListGridSettings['sortConfig'];
  autoLoadStore?: boolean;
  extraParamsHandler?: ListGridSettings['extraParamsHandler'];
  filterparams?: RequestParams;
  gridFilter?: ListGridSettings['gridFilter'];
  filters?: GridFilterPlugin;
  viewFilters?: FilterRow[];
  /** The filter that a lookup has made of the text in its field, set when the list has taken it over. */
  gridViewFilters_lookup?: FilterRow[];
  /** The currency that the user has chosen for the amounts. */
  selectedCcy?: string | null;
  storesColumns?: boolean;
  /** The next three are set if the list opens with a stored state. */
  _sortInfo?: GridState['_sortInfo'];
  _colProperties?: GridState['_colProperties'];
  _colFilters?: GridState['_colFilters'];
  /**
   * The delay in milliseconds from the answer until the mask goes and business code learns that the rows are drawn.
   */
  declare settling: number;
  /** True if business code is called before and after the rows are drawn. */
  declare tellsDrawing: boolean;
  /** If true, the next page is added when the user has scrolled to the end. */
  declare growsByScrolling: boolean;
  /** The model of the column in which a narrow grid shows each record. */
  responsivecm?: NarrowColumnModel;
  declare failedLoad: FailedLoad;
  /** The mask over the list while it waits for records. */
  declare lmask: { show(): void; hide(): void };
  declare private ownFields: RequestParams;
  declare private filterFields: FilterFields;
  declare private currencies: CurrencyMenu;
  /** True while a load starts that had to wait for the end of another one. */
  isFollowingUp?: boolean;
  /** True if the records are loaded again when the running load has ended. */
  private isReloadDue?: boolean;

  constructor(settings: ListGridSettings) {
    super(settings);
  }

  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      header: false,
      cls: 'vq-list-grid',
      stateful: true,
      settling: 200,
      tellsDrawing: true,
      growsByScrolling: true,
    };
  }

  override initComponent(): void {
    this.widgetId = this.id.slice(0, -gridIdOf('').length);
    const viewMd = { ...codesOf(this), VIEW_ID: this.view_id };
    // The store of a script has other records than those of a widget.
    this.ownFields = this.store
      ? {}
      : viewRequest(desktopRequests.grid, { widgetId: this.widgetId, viewMd });
    this.stateId ??= `${this.id}_${this.view_id}_GV`;
    this.store ??= this.createStore({
      baseParams: { ...this.ownFields },
      recordType: this.recordType,
      sortInfo: this.sortConfig,
    });
    this.view ??= new ListGridView(this.viewSettings);
    this.filterFields = new FilterFields(this);
    if (this.gridFilter) this.plugins = [...(this.plugins ?? []), this.gridFilter];
    super.initComponent();
    this.lmask = {
      show: () => this.cover(),
      hide: () => this.uncover(),
    };
    const showNotice = noticeIn(() => this.view.element);
    this.failedLoad = new FailedLoad(this, showNotice, () => this.loadStore());
    new LoadSteps(this);
    if (this.growsByScrolling) new PageLoader(this);
    new DynamicColumnHeaderPlugin().init(this);
    this.currencies = new CurrencyMenu(this);
    const followUp = () => {
      if (!this.isReloadDue) return;
      this.isFollowingUp = true;
      try {
        this.reloadData();
      } finally {
        this.isFollowingUp = false;
      }
    };
    for (const event of ['load', 'loadexception'])
      this.listen(this.store, event, () => this.later(0, followUp));
  }

  protected createStore(settings: GridStoreSettings): GridStore {
    return new GridStore(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    takeStoredState(this);
    this.setFilters();
    this.updateColumnHeaders();
    this.updateColumnsState();
    super.onRender(parent, before);
  }

  override afterRender(): void {
    super.afterRender();
    askAboutEdits(this);
    if (this.autoLoadStore) this.loadStore();
  }

  /** Runs before the columns share out the width. */
  override onResize(width: number, height: number): void {
    this.fireEvent('bodyresize', this, width, height);
    super.onResize(width, height);
  }

  override getColumnModel(): ColumnModel {
    const { view, responsivecm, cm } = this;
    return (view?.isResponsiveGrid && responsivecm) || cm;
  }

  /** All columns of a narrow grid. Business code uses this name. */
  get expandcm(): ColumnModel {
    return this.cm;
  }

  override getStore(): GridStore {
    return this.store;
  }

  override getView(): ListGridView {
    return this.view;
  }

  /** Returns the fields that the widget adds to each request. The handler gets a copy, which it may change. */
  requestFields(): RequestParams {
    const { ownFields: fields, extraParamsHandler, filterparams, owner } = this;
    const source = { fields, extraParamsHandler, scope: this, filterparams, mvh: owner?.mvh };
    return viewRequest(desktopRequests.gridLoad, source);
  }

  /** Adds the widget's fields to a request. The user's filters follow those of the widget. */
  completeRequest(request: RequestParams): void {
    this.filterFields.join(request, this.requestFields());
  }

  /** Loads the records, unless a load is under way. */
  loadStore(): void {
    if (!this.store.isLoading) this.loadAgain();
  }

  reload(): void {
    this.loadStore();
  }

  /**
   * Loads the records again. The server then ignores its cache. A running load ends before, since a script may call
   * this more often than answers come.
   */
  reloadData(): void {
    const { isStarting, isLoading } = this.store;
    // A script that calls this before each load would never come to an end.
    if (isStarting) return;
    this.isReloadDue = isLoading;
    if (!isLoading) this.loadAgain({ REFRESH_DATA: 'Y' });
  }

  /** Loads what the list shows. The fields go with this request only. */
  protected loadAgain(fields?: RequestParams): void {
    this.refresh(fields);
  }

  /** Loads the first page again, even during another load. The fields go with this request only. */
  refresh(fields?: RequestParams): void {
    this.store.load({ params: fields });
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.store.sort(columnId, direction);
  }

  /** Returns the page that was loaded last, since the list grows. */
  getCurrentPage(): number {
    const { pagedCount, bufferSize } = this.store;
    return Math.max(Math.ceil(pagedCount / bufferSize), 1);
  }

  getRecords(): Fields[] {
    return this.store.rows.map(({ data }) => data);
  }

  /** Returns the values of a column that the user can choose from. */
  valuesOf(field: string): unknown[] {
    return this.store.rows.map((row) => row.get(field));
  }

  getListState(): ListState {
    return { sortInfo: this.store.sortInfo, headerArrayContent: columnStatesIn(this.cm) };
  }

  getModifiedData(): Fields[] {
    return this.store.changedRows().map(({ data }) => data);
  }

  override getState(): GridState | ColumnsState {
    const describe = this.storesColumns ? columnsState : gridState;
    return describe(this.store, this.cm);
  }

  /** Puts the columns in the order and widths of a stored state. The other parts follow when the list is drawn. */
  override applyState(state: Partial<ColumnsState>): void {
    const { columns: stored = [], _sortInfo, _colProperties, _colFilters } = state;
    const columns = (_colProperties ?? []).flatMap(({ _id }) => this.cm.columnById(_id) ?? []);
    super.applyState({ columns });
    this.view.restoreWidths(stored);
    Object.assign(this, { _sortInfo, _colProperties, _colFilters });
  }

  /** Hides the columns that the user has hidden. */
  updateColumnsState(): void {
    for (const { _id, _hidden } of this._colProperties ?? []) {
      const index = this.cm.getIndexById(_id);
      if (this.cm.columnAt(index)?.hideable !== false)
        this.cm.setHidden(index, _hidden === 'Y', true);
    }
  }

  /** Writes the filters of the plug-in into the store, which sends them with each request. */
  setFilters(): void {
    this.filterFields.write();
  }

  updateGridFiltersFromState(): void {
    this.filterFields.restore();
  }

  /** Shows the present filters in the menus of their columns. */
  updateColumnHeaders(): void {
    this.filterFields.show();
  }

  convertStringtoDate(value: unknown): unknown {
    return readStoredDate(value);
  }

  /** Opens the menu of currencies at the header of the amounts. */
  eqlCcyhandler(): void {
    this.currencies.open();
  }

  eqvtHeaderClicked({ text = '' }: { text?: string }, _event?: Event): void {
    this.currencies.choose(text);
  }

  /** Shows the currency in the header. Says whether it has changed. */
  updateCcyInHeader(currency: string): boolean {
    return this.currencies.show(currency);
  }

  isDataAvailable(): boolean {
    return this.store.getCount() > 0;
  }

  getSelectedData(): unknown[] {
    return this.selectionModel.getSelections().map(({ data }) => data);
  }

  private cover(): void {
    if (!this.owner?.body) return;
    this.view.focus.leave();
    mask(this.owner.body, this.loadingMsg ?? frameworkText('LOADING_MSG'));
  }

  private uncover(): void {
    if (!this.owner?.body) return;
    unmask(this.owner.body);
    this.view.focus.comeBack();
  }
}

publish('varnel.grid.GridPanel', ListGrid);
