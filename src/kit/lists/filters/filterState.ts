import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { AmountFilter } from './amountFilter';
import { DateFilter } from './dateFilter';
import type { ColumnFilter, FilterRequest } from './filterObject';
import { FlagFilter } from './flagFilter';
import { restoredFilter, type SavedFilter } from './savedFilters';
import { TextFilter } from './textFilter';
import type { SearchType, ValueFilter } from './valueFilter';

type Kind = 'date' | 'float' | 'list' | 'string' | 'rate' | 'bool';
type ValueFilterClass = new (given: { filterClass: ListFilters }) => ValueFilter;

declare global {
  interface VqLib {
    listFilters: typeof ListFilters;
  }
  /** There is one class for each kind of column. */
  interface VqFilters extends Partial<Record<`varnel${Kind}`, ValueFilterClass>> {}
}

const kinds: Record<string, Kind> = {
  date: 'date',
  time: 'date',
  amount: 'float',
  float: 'float',
  int: 'float',
  percentage: 'float',
  list: 'list',
  string: 'string',
  numstr: 'string',
  translatedvalue: 'string',
  rate: 'rate',
  boolcheck: 'bool',
};

const formTemplates: { [kind in Kind]?: string } = {
  float: 'listAmountForm.vqtpl',
  rate: 'listAmountForm.vqtpl',
  string: 'listStringForm.vqtpl',
  date: 'listDateForm.vqtpl',
};

type Fields = Record<string, unknown>;

/**
 * Holds the filters of one list: at most one of the user for a column, in the order in which they were set, and then
 * those of business code.
 */
export class ListFilters {
  readonly filterTypeMap = kinds;
  private readonly given = new WeakSet<object>();
  /** Each entry has one column's filter under the id of the column. */
  filtersAll: Record<string, ColumnFilter>[] = [];
  dataType = '';
  /** The kind of the column whose filter form is in use. */
  xType = '';
  filters?: ValueFilter;
  /** The print of a form includes these. */
  colFiltersForWidgetPanelPrint: Fields = {};

  constructor(readonly config: { scope?: object } = {}) {}

  defaultParams(): Fields {
    return {};
  }

  getTmplObject(dataType = ''): string {
    const kind = kinds[dataType];
    this.xType = kind ?? '';
    return (kind && formTemplates[kind]) ?? '';
  }

  getTemplateParams(searchType: string): Record<string, string> {
    return {
      [searchType]: 'true',
      inputName: `${this.xType}_${searchType}`,
      ...(['before', 'after', 'on'].includes(searchType) && { calenderEnabled: 'true' }),
    };
  }

  setXType(dataType: string): void {
    this.dataType = dataType;
    this.filters = this.getFilterClass();
  }

  getXType(): string {
    return this.dataType ? (kinds[this.dataType] ?? '') : 'string';
  }

  getSearchTypes(): SearchType[] {
    return this.filters?.getmenu() ?? [];
  }

  getFilterClass(): ValueFilter | undefined {
    const FilterClass = vq.filters[`varnel${this.getXType() as Kind}`];
    if (FilterClass) return new FilterClass({ filterClass: this });
    LOGGER.info('Filter Class not found');
    return undefined;
  }

  /** Sets a filter and returns the fields of all filters, or false for an invalid value. */
  getAjaxParams(request: FilterRequest): Fields | false {
    const { datatype } = request;
    if (!datatype) return {};
    this.setXType(datatype === 'rate' ? 'float' : datatype);
    this.filters?.initFilter(request);
    if (!this.filters?.validate()) return false;
    const fields = { ...this.doParams(this.filters.getParams()), ...this.defaultParams() };
    this.colFiltersForWidgetPanelPrint = fields;
    return fields;
  }

  /** A new filter on the same column replaces the old one, and moves to the end. */
  doParams(filter: ColumnFilter): Fields {
    if (filter._FIELD) {
      this.removeFilterIfExists(filter._FIELD);
      this.filtersAll.push({ [filter._FIELD]: filter });
    }
    return this.mergeFilterParams();
  }

  /**
   * Returns the fields for a request. If that already has other filters, `first` is the next free
   * number.
   */
  mergeFilterParams(first = 1): Fields {
    const filters = this.columnFilters();
    if (filters.length === 0) return {};
    const numbered = filters.flatMap((filter, index) =>
      Object.entries(filter).map(([key, value]) => [`FILTER${first + index}${key}`, value]),
    );
    return {
      ...Object.fromEntries(numbered),
      COLUMN_COUNT: first - 1 + filters.length,
      IS_FILTER_FORM: 'true',
    };
  }

  refreshFilters(): Fields {
    return { ...this.mergeFilterParams(), ...this.defaultParams() };
  }

  removeFilterIfExists(columnId: string): false {
    this.filtersAll = this.filtersAll.filter((entry) => !Object.hasOwn(entry, columnId));
    return false;
  }

  removeAllFilters(): false {
    this.filtersAll = [];
    return false;
  }

  /** Adds the filters that were saved with the view. They replace others on the same columns. */
  getFilters(saved: SavedFilter[] = []): Record<string, ColumnFilter>[] {
    for (const one of saved) {
      const filter = restoredFilter(one);
      if (filter) this.doParams(filter);
    }
    return this.filtersAll;
  }

  /** Replaces the filters of business code. It may have several for a column. */
  setGiven(filters: ColumnFilter[]): void {
    const entries = filters
      .filter(({ _FIELD }) => _FIELD)
      .map((filter) => ({ [filter._FIELD]: filter }));
    this.filtersAll = [...this.ownEntries(), ...entries];
    for (const entry of entries) this.given.add(entry);
  }

  columnFilters(): ColumnFilter[] {
    return this.filtersAll.flatMap((entry) => Object.values(entry));
  }

  /** Returns the filters without those of business code, which sends them again by itself. */
  ownFilters(): ColumnFilter[] {
    return this.ownEntries().flatMap((entry) => Object.values(entry));
  }

  private ownEntries() {
    return this.filtersAll.filter((entry) => !this.given.has(entry));
  }
}

/** Returns what the filter menu offers for a column. */
export function searchTypesOf(dataType = ''): SearchType[] {
  const state = new ListFilters();
  state.setXType(dataType);
  return state.getSearchTypes();
}

vq.lib.listFilters = ListFilters;
Object.assign(vq.filters, {
  varnelstring: TextFilter,
  varnellist: TextFilter,
  varnelfloat: AmountFilter,
  varnelrate: AmountFilter,
  varneldate: DateFilter,
  varnelbool: FlagFilter,
});
