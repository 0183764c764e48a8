import { leaving } from '#core/leaving/leaving';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { slotsIn, writeSlots } from '#kit/lists/filters/filterSlots';
import { type Component, type Plugin, registerPlugin } from '../../../toolkit/base/component';
import { Emitter, type EmitterSettings } from '../../../toolkit/base/emitter';
import type { Row } from '../../../toolkit/data/row';
import type { PreparedLoad } from '../../../toolkit/data/store';
import type { Column } from '../../../toolkit/grid/column';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { Menu } from '../../../toolkit/menu/menu';
import { filterStateOf, rowOfState } from '../grid/filterForms';
import { ListGrid } from '../grid/listGrid';
import type { GridStore } from '../store/gridStore';
import { filterEntry } from './filterEntry';
import { buildQuery, cleanParams, type FilterEntry, type QueryForm } from './filterQuery';
import type { FilterRow, GridFilterPlugin } from './filterTypes';
import { ColumnFilter, type ColumnFilterSettings } from './kinds/columnFilter';
import { type FilterClass, filterClassOf } from './kinds/filterKinds';
import './gridFilters.css';

type GivenFilter = ColumnFilter | ColumnFilterSettings;

/** With true, the column has the filter for its type. */
export interface FilteredColumn {
  dataIndex?: string;
  filter?: ColumnFilterSettings | boolean;
  filterable?: ColumnFilterSettings | boolean;
  /** A column of groups shows this field of their records. */
  actualId?: string;
}

const fieldOf = ({ actualId, dataIndex = '' }: FilteredColumn): string => actualId ?? dataIndex;

export interface GridFiltersSettings extends EmitterSettings, Partial<QueryForm> {
  /** The filters of the columns. Without any, the settings of the columns describe them. */
  filters?: GivenFilter[];
  /** True if the browser filters the records that it has. */
  local?: boolean;
  autoReload?: boolean;
  /** The grid loads so many milliseconds after the last change. */
  updateBuffer?: number;
  showMenu?: boolean;
  menuFilterText?: string;
  /** The class of the headers of filtered columns. */
  filterCls?: string;
}

/** Lets the user filter a grid by its columns, from the menus of the headers. */
export class GridFilters extends Emitter implements Plugin, GridFilterPlugin {
  declare local: boolean;
  declare autoReload: boolean;
  declare updateBuffer: number;
  declare showMenu: boolean;
  declare menuFilterText: string;
  declare filterCls: string;
  declare paramPrefix: string;
  declare encode: boolean;
  declare grid: ListGrid;
  declare filters: Map<string, ColumnFilter>;
  declare gridViewFilters: FilterRow[];
  /** The listeners to the present store. They end when the grid gets another one. */
  private following?: Emitter;
  private stopWaiting?: () => void;
  /** The filters of the rows on show, while those that the user has chosen wait for the load. */
  private replaced?: FilterRow[];

  constructor(settings?: GridFiltersSettings) {
    super(settings);
  }

  override construct({ filters = [], ...settings }: GridFiltersSettings = {}): void {
    super.construct({
      ...{ local: false, autoReload: true, updateBuffer: 500, showMenu: true },
      ...{ filterCls: 'vq-filtered', paramPrefix: 'filter', encode: false },
      menuFilterText: frameworkText('LBL_FILTER_BY', 'Filter by'),
      ...settings,
    } as GridFiltersSettings);
    this.filters = new Map();
    this.gridViewFilters = [];
    this.addFilters(filters);
  }

  init(target: Component): void {
    if (!(target instanceof ListGrid)) return;
    this.grid = target;
    target.filters = this;
    target.own(() => this.destroy());
    this.bindStore(target.store);
    if (!this.filters.size) this.addFilters(target.getColumnModel());
    this.listen(target, 'reconfigure', (_grid, store: GridStore) => this.bindStore(store));
    const view = target.getView();
    this.listen(view, 'headermenu', (menu: Menu) => this.createMenu(menu));
    for (const event of ['refresh', 'headerdraw']) {
      this.listen(view, event, () => this.updateColumnHeadings());
    }
  }

  bindStore(store: GridStore): void {
    this.following?.destroy();
    const following = new Emitter();
    this.following = following;
    if (this.local) following.listen(store, 'load', () => this.filterRecords());
    else {
      following.listen(store, 'beforeload', (_store, { params }: PreparedLoad) => {
        cleanParams(params, this);
      });
    }
  }

  /** Adds filters, or those that the columns describe. A column that has one already keeps it. */
  addFilters(given: GivenFilter[] | ColumnModel): void {
    const described = isArray(given) ? given : given.columns.map((one) => this.describe(one));
    for (const filter of described) {
      if (filter && !this.filters.has(filter.dataIndex ?? '')) this.addFilter(filter);
    }
  }

  addFilter(given: GivenFilter): void {
    const filter =
      given instanceof ColumnFilter ? given : new (this.getFilterClass(given.type))(given);
    this.filters.set(filter.dataIndex, filter);
    this.own(() => filter.destroy());
    filter.on('update', (_filter, isByCode = false) =>
      this.onStateChange('update', filter, !isByCode),
    );
  }

  getFilterClass(type?: string): FilterClass {
    return filterClassOf(type);
  }

  getFilter(dataIndex: string): ColumnFilter | undefined {
    return this.filters.get(dataIndex);
  }

  /** Returns the filter of the column whose menu is open. */
  getMenuFilter(): ColumnFilter | undefined {
    const { column } = this.grid.getView().headerMenu;
    return this.getFilter(fieldOf(this.grid.getColumnModel().columnAt(column) ?? {}));
  }

  /** Runs when the user has changed or ended a filter. */
  onStateChange(event: string, filter: ColumnFilter, isUsers = false): void {
    if (event === 'serialize') return;
    const { grid } = this;
    this.replaced ??= this.gridViewFilters;
    const others = this.gridViewFilters.filter(
      ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== filter.dataIndex,
    );
    this.gridViewFilters = [...others, ...(filter.active ? filter.getRows() : [])];
    grid.setFilters();
    this.updateColumnHeadings();
    grid.saveState();
    grid.fireEvent('filterupdate', this, filter);
    if (!this.autoReload && !this.local) return;
    this.stopWaiting?.();
    this.stopWaiting = this.later(this.updateBuffer, () =>
      isUsers ? this.reloadForUser() : this.reload(),
    );
  }

  /**
   * A user who has entered something into the rows is asked before, and sees the earlier filters until they agree to lose
   * that.
   */
  private reloadForUser(): void {
    const { grid, gridViewFilters: chosen, replaced = [] } = this;
    const apply = () => {
      this.replaceFilters(chosen);
      this.reload();
    };
    if (leaving.isHeldBack(apply, grid.element, true)) this.replaceFilters(replaced);
    else this.reload();
  }

  /** Shows the records that pass. A request is sent at once, even during another load. */
  reload(): void {
    this.stopWaiting?.();
    this.replaced = undefined;
    if (this.local) this.filterRecords();
    else this.grid.refresh();
  }

  updateColumnHeadings(): void {
    const { grid, filterCls } = this;
    for (const [index, column] of grid.getColumnModel().columns.entries()) {
      const isFiltered = Boolean(this.getFilter(fieldOf(column))?.active);
      grid.getView().getHeaderCell(index)?.classList.toggle(filterCls, isFiltered);
    }
  }

  /** Ends all filters. Their menus keep the values. The caller has to load the records. */
  clearFilters(): void {
    this.stopWaiting?.();
    this.replaced = undefined;
    this.gridViewFilters = [];
    for (const filter of this.filters.values()) filter.setActive(false, true);
    this.updateColumnHeadings();
  }

  clearFilterValues(): void {
    for (const filter of this.filters.values()) filter.showRows([]);
  }

  deleteOldFilters(fields: RequestParams): void {
    writeSlots(fields, []);
  }

  permanentState(fields?: RequestParams): void {
    // A range of dates alone doesn't change the filters of the columns.
    if (fields && !('COLUMN_COUNT' in fields)) return;
    this.replaceFilters(slotsIn(fields ?? {}).map((slot) => rowOfState(filterStateOf(slot))));
  }

  private replaceFilters(rows: FilterRow[]): void {
    const { grid } = this;
    this.clearFilters();
    this.gridViewFilters = rows;
    grid.setFilters();
    grid.updateColumnHeaders();
    grid.saveState();
  }

  /** Returns the conditions that apply now, each with its column. */
  getFilterData(): FilterEntry[] {
    return this.activeFilters.flatMap((filter) =>
      filter.serialize().map((data) => ({ field: filter.dataIndex, data })),
    );
  }

  buildQuery(entries: FilterEntry[]): RequestParams {
    return buildQuery(entries, this);
  }

  cleanParams(fields: RequestParams): void {
    cleanParams(fields, this);
  }

  /** Returns a function that says whether a record passes all filters. */
  getRecordFilter(): (record: Row) => boolean {
    const { activeFilters } = this;
    return (record) => activeFilters.every((filter) => filter.validateRecord(record));
  }

  override destroy(): void {
    this.following?.destroy();
    super.destroy();
  }

  private get activeFilters(): ColumnFilter[] {
    return [...this.filters.values()].filter(({ active }) => active);
  }

  private filterRecords(): void {
    this.grid.store.filterBy(this.getRecordFilter());
  }

  /**
   * Returns the settings of a column's filter, which are in its `filter` or `filterable`, or nothing if it has none.
   */
  private describe(column: Column): GivenFilter | undefined {
    const { filter, filterable } = column as FilteredColumn;
    const dataIndex = fieldOf(column);
    const given = filter || filterable;
    if (!given) return undefined;
    const { grid } = this;
    const type = grid.store.recordType.find(({ name }) => name === dataIndex)?.type;
    const valuesHeld = () => grid.valuesOf(dataIndex);
    return { type, valuesHeld, ...(given === true ? {} : given), dataIndex };
  }

  /**
   * Adds the entry for the filter to the menu. All headers share that menu, so it gets the filter of the one that
   * opens it.
   */
  private createMenu(menu: Menu): void {
    if (!this.showMenu) return;
    const line = menu.add({ xtype: 'separator' });
    let entry: Component | undefined;
    menu.on('beforeshow', () => {
      const filter = this.getMenuFilter();
      line?.setVisible(Boolean(filter));
      if (entry) menu.remove(entry);
      entry = filter && menu.add(filterEntry(filter, this.menuFilterText));
    });
  }
}

registerPlugin('gridfilters', GridFilters);
publish('vq.ux.GridFilters', GridFilters);
