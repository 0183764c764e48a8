import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import type { SortDirection } from '#kit/lists/sorting';
import type { ListState, ListView } from '#workspace/contract/listView';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import { mask, unmask } from '../../../toolkit/masks/mask';
import { gridIdOf } from '../../../widgets/header/headerId';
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
import { baseFields } from './requestFields';
import { readStoredDate } from './storedDate';
import { takeStoredState } from './storedState';
import './listGrid.css';

/** Code that serves all bindings uses these of a list. */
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
 * The base of all grids with the records of a widget. It asks the server for them with the fields that the
 * widget adds, and runs the steps of each load. A subclass says in `derive` where it differs.
 */
export class ListGrid extends GridPanel implements ListOperations {
  declare owner?: ListOwner;
  declare store: GridStore;
  declare view: ListGridView;
  declare widgetId: string;
  declare view_id?: string;
  declare systemViewId?: string;
  declare productCode?: string;
  declare subProductCode?: string;
  declare functionCode?: string;
  declare bundle?: string;
  declare emptyText?: string;
  declare recordType?: RecordField[];
  declare sortConfig?: ListGridSettings['sortConfig'];
  declare autoLoadStore?: boolean;
  declare extraParamsHandler?: ListGridSettings['extraParamsHandler'];
  declare filterparams?: RequestParams;
  declare gridFilter?: ListGridSettings['gridFilter'];
  declare filters?: GridFilterPlugin;
  declare viewFilters?: FilterRow[];
  /** Holds the filter that a lookup has made of the text in its field, once the list has it. */
  declare gridViewFilters_lookup?: FilterRow[];
  /** Is the currency in which the user has chosen to read the amounts. */
  declare selectedCcy?: string | null;
  declare storesColumns?: boolean;
  /** These are there when the list opens as the user has left it. */
  declare _sortInfo?: GridState['_sortInfo'];
  declare _colProperties?: GridState['_colProperties'];
  declare _colFilters?: GridState['_colFilters'];
  /** So many milliseconds after the rows have come, the mask goes and business code hears that they are drawn. */
  declare settling: number;
  /** Business code hears before and after the rows are drawn. */
  declare tellsDrawing: boolean;
  /** The next page joins the rows when the user has scrolled to their end. */
  declare growsByScrolling: boolean;
  /** Has the column in which a narrow grid shows each record. */
  declare responsivecm?: NarrowColumnModel;
  /** Covers the list while it waits for records. */
  declare lmask: { show(): void; hide(): void };
  declare private ownFields: RequestParams;
  declare private filterFields: FilterFields;
  declare private currencies: CurrencyMenu;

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
    this.ownFields = baseFields(this);
    this.stateId ??= `${this.id}_${this.view_id}_GV`;
    this.store = this.createStore({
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
    new LoadSteps(this);
    if (this.growsByScrolling) new PageLoader(this);
    new DynamicColumnHeaderPlugin().init(this);
    this.currencies = new CurrencyMenu(this);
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
    if (this.autoLoadStore) this.loadStore();
  }

  /** The browser tells of a new size before the columns share out the width. */
  override onResize(width: number, height: number): void {
    this.fireEvent('bodyresize', this, width, height);
    super.onResize(width, height);
  }

  override getColumnModel(): ColumnModel {
    const { view, responsivecm, cm } = this;
    return (view?.isResponsiveGrid && responsivecm) || cm;
  }

  /** Business code knows all columns of a narrow grid by this name. */
  get expandcm(): ColumnModel {
    return this.cm;
  }

  override getStore(): GridStore {
    return this.store;
  }

  override getView(): ListGridView {
    return this.view;
  }

  /** Returns the fields that the widget gives each request. The handler may write into its copy. */
  requestFields(): RequestParams {
    const { ownFields, extraParamsHandler, filterparams, owner } = this;
    const copy = { ...ownFields };
    const fields = { ...(extraParamsHandler?.call(this, copy) ?? copy), ...filterparams };
    return owner?.mvh ? owner.mvh.alterReqParams(fields) : fields;
  }

  /** Adds to a request what the widget wants of it. The filters of the user follow those of the widget. */
  completeRequest(request: RequestParams): void {
    this.filterFields.join(request, this.requestFields());
  }

  /** Asks for the records anew, unless they are on their way. */
  loadStore(): void {
    if (!this.store.isLoading) this.store.load();
  }

  reload(): void {
    this.loadStore();
  }

  /** Asks for the records anew, past whatever the server has kept. */
  reloadData(): void {
    if (!this.store.isLoading) this.refresh({ REFRESH_DATA: 'Y' });
  }

  /**
   * Begins anew with the first page, also while other records are on their way. The fields go with this request
   * alone.
   */
  refresh(fields?: RequestParams): void {
    this.store.load({ params: fields });
  }

  sortColumn(columnId: string, direction: SortDirection): void {
    this.store.sort(columnId, direction);
  }

  /** A list that grows is on the page that came last. */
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

  /** The rest of a stored state counts once the list is drawn. */
  override applyState(state: Partial<ColumnsState>): void {
    const { columns, _sortInfo, _colProperties, _colFilters } = state;
    if (this.storesColumns && columns) {
      // The columns share out the width of the box anew, which may be another one by now.
      const widthOf = (id: string) => this.cm.columnById(id)?.width ?? 0;
      super.applyState({ columns: columns.map((one) => ({ ...one, width: widthOf(one.id) })) });
    }
    Object.assign(this, { _sortInfo, _colProperties, _colFilters });
  }

  /** Hides the columns that the user has hidden. */
  updateColumnsState(): void {
    for (const { _id, _hidden } of this._colProperties ?? []) {
      const place = this.cm.getIndexById(_id);
      if (this.cm.columnAt(place)?.hideable !== false)
        this.cm.setHidden(place, _hidden === 'Y', true);
    }
  }

  /** Gives the rows of the filter plug-in to the store, which sends them with each request. */
  setFilters(): void {
    this.filterFields.write();
  }

  updateGridFiltersFromState(): void {
    this.filterFields.restore();
  }

  /** Shows the filters in force in the menus of their columns. */
  updateColumnHeaders(): void {
    this.filterFields.show();
  }

  convertStringtoDate(value: unknown): unknown {
    return readStoredDate(value);
  }

  /** Opens the choice of currencies at the header of the amounts. */
  eqlCcyhandler(): void {
    this.currencies.open();
  }

  eqvtHeaderClicked({ text = '' }: { text?: string }, _event?: Event): void {
    this.currencies.choose(text);
  }

  /** Says whether the header has changed. */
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
    mask(this.owner.body, frameworkText('LOADING_MSG'));
  }

  private uncover(): void {
    if (!this.owner?.body) return;
    unmask(this.owner.body);
    this.view.focus.comeBack();
  }
}

publish('varnel.grid.GridPanel', ListGrid);
