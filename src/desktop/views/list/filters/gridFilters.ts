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
import { rowOfState, stateOf } from '../grid/filterForms';
import { ListGrid } from '../grid/listGrid';
import type { GridStore } from '../store/gridStore';
import { filterEntry } from './filterEntry';
import { buildQuery, cleanParams, type FilterEntry, type QueryForm } from './filterQuery';
import type { FilterRow, GridFilterPlugin } from './filterTypes';
import { ColumnFilter, type ColumnFilterSettings } from './kinds/columnFilter';
import { type FilterClass, filterClassOf } from './kinds/filterKinds';
import './gridFilters.css';

type GivenFilter = ColumnFilter | ColumnFilterSettings;

/** With true, the filter is that of the column's type. */
export interface FilteredColumn {
  dataIndex?: string;
  filter?: ColumnFilterSettings | boolean;
  filterable?: ColumnFilterSettings | boolean;
  /** A column of groups shows this field of their records. */
  actualId?: string;
}

const fieldOf = ({ actualId, dataIndex = '' }: FilteredColumn): string => actualId ?? dataIndex;

export interface GridFiltersSettings extends EmitterSettings, Partial<QueryForm> {
  /** Without any, the columns say by what the user can filter. */
  filters?: GivenFilter[];
  /** The browser filters the records that it has. */
  local?: boolean;
  autoReload?: boolean;
  /** So many milliseconds after the last change the grid asks for records. */
  updateBuffer?: number;
  showMenu?: boolean;
  menuFilterText?: string;
  /** Marks the headers of filtered columns. */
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
  /** Ends when the grid gets another store. */
  declare private following?: Emitter;
  declare private stopWaiting?: () => void;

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

  /** Takes filters, or finds the columns that have one. A filter that is there already stays as it is. */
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
    filter.on('update', () => this.onStateChange('update', filter));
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

  /** The user has changed a filter, or ended it. */
  onStateChange(event: string, filter: ColumnFilter): void {
    if (event === 'serialize') return;
    const { grid } = this;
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
    this.stopWaiting = this.later(this.updateBuffer, () => this.reload());
  }

  /** Shows the records that pass. The server is asked at once, also while it still answers something else. */
  reload(): void {
    this.stopWaiting?.();
    if (this.local) this.filterRecords();
    else this.grid.refresh();
  }

  updateColumnHeadings(): void {
    const { grid, filterCls } = this;
    for (const [place, column] of grid.getColumnModel().columns.entries()) {
      const isFiltered = Boolean(this.getFilter(fieldOf(column))?.active);
      grid.getView().getHeaderCell(place)?.classList.toggle(filterCls, isFiltered);
    }
  }

  /** Ends all filters. Their menus keep what was entered. Whoever calls this asks for the records. */
  clearFilters(): void {
    this.stopWaiting?.();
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
    // A range of dates alone leaves the filters of the columns as they are.
    if (fields && !('COLUMN_COUNT' in fields)) return;
    const { grid } = this;
    this.clearFilters();
    this.gridViewFilters = slotsIn(fields ?? {}).map((slot) => rowOfState(stateOf(slot)));
    grid.setFilters();
    grid.updateColumnHeaders();
    grid.saveState();
  }

  /** Returns the conditions in force, each with its column. */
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

  /** Returns the test of a record that passes all filters in force now. */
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

  /** A column says with `filter` or `filterable` what its filter is like, or only that there is one. */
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

  /** The menu serves all headers, and has the filter of the one from which it opens. */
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
