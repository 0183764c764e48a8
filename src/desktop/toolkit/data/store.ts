import type { RequestParams } from '#core/server/requestConfig';
import { isArray, isString } from '#core/values/kinds';
import type { SortDirection } from '#kit/lists/sorting';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { compareValues } from './compareValues';
import { fetchRecords, type ReaderSettings } from './fetchRecords';
import { Row } from './row';

export interface SortInfo {
  field: string;
  direction: SortDirection;
}

export interface StoreSettings extends EmitterSettings {
  /** `findStore` finds the store by it. */
  id?: string;
  /** Names the values of records that are given as lists. */
  fields?: string[];
  /** Has records, or a list of values for each. */
  data?: unknown[];
  sortInfo?: SortInfo;
  /** Answers `load`. */
  url?: string;
  /** These go along with each request. */
  baseParams?: RequestParams;
  reader?: ReaderSettings;
}

export interface LoadOptions {
  params?: RequestParams;
  /** The rows join those that are there. */
  add?: boolean;
  /** Learns whether rows have come. */
  callback?(rows: Row[], options: LoadOptions, isLoaded: boolean): void;
  scope?: unknown;
}

type RowTest = (row: Row) => boolean;

const stores = new Map<string, Store>();

/** Returns the live store of this id. */
export const findStore = (id: string): Store | undefined => stores.get(id);

/** Holds the rows of a list, a drop-down or a grid. Whatever draws them follows the store's events. */
export class Store extends Emitter {
  declare id?: string;
  declare fields?: string[];
  declare sortInfo?: SortInfo;
  declare url?: string;
  declare baseParams?: RequestParams;
  declare reader?: ReaderSettings;
  /** Counts the rows that the server has, also those that it hasn't sent. */
  declare totalLength: number;
  declare private loading?: AbortController;
  /** Holds the rows that the filter lets through. */
  declare rows: Row[];
  declare private all: Row[];
  declare private passes: RowTest;

  constructor(settings?: StoreSettings) {
    super(settings);
  }

  override construct({ data = [], ...settings }: StoreSettings = {}): void {
    super.construct(settings);
    this.passes = () => true;
    this.all = data.map((entry) => this.read(entry));
    this.totalLength = this.all.length;
    this.arrange();
    const { id } = this;
    if (!id) return;
    stores.set(id, this);
    this.own(() => {
      if (findStore(id) === this) stores.delete(id);
    });
  }

  getCount(): number {
    return this.rows.length;
  }

  getAt(position: number): Row | undefined {
    return this.rows[position];
  }

  indexOf(row: Row): number {
    return this.rows.indexOf(row);
  }

  /** This and the next two also see the rows that the filter hides. */
  getById(id: string | number): Row | undefined {
    return this.all.find((row) => row.id === id);
  }

  find(field: string, value: unknown): Row | undefined {
    return this.all.find((row) => row.get(field) === value);
  }

  queryBy(test: RowTest): Row[] {
    return this.all.filter(test);
  }

  /**
   * Returns the first row whose field begins with a text, in any letter case, or matches a pattern. The search
   * begins at a place among the rows on show, and goes on from the top.
   */
  searchByString(field: string, sought: string | RegExp, start = 0): Row | false {
    const { rows } = this;
    if (sought === '') return false;
    const fits = (row: Row) => {
      const text = String(row.get(field) ?? '');
      return isString(sought)
        ? text.toLowerCase().startsWith(sought.toLowerCase())
        : text.search(sought) >= 0;
    };
    return [...rows.slice(start), ...rows].find(fits) ?? false;
  }

  /** Returns the rows whose changes have not been committed. */
  changedRows(): Row[] {
    return this.queryBy(({ dirty }) => dirty);
  }

  add(rows: Row | Row[]): void {
    this.insert(this.getCount(), rows);
  }

  insert(position: number, rows: Row | Row[]): void {
    const added = [rows].flat();
    const next = this.rows[position];
    const place = next ? this.all.indexOf(next) : this.all.length;
    for (const row of added) row.store = this;
    this.all = [...this.all.slice(0, place), ...added, ...this.all.slice(place)];
    this.filter();
    const shown = added.filter(this.passes);
    if (shown[0]) this.fireEvent('add', this, shown, this.indexOf(shown[0]));
  }

  remove(row: Row): void {
    if (!this.all.includes(row)) return;
    const position = this.indexOf(row);
    row.store = undefined;
    this.all = this.all.filter((other) => other !== row);
    this.filter();
    this.fireEvent('remove', this, row, position);
  }

  removeAll(): void {
    for (const row of this.all) row.store = undefined;
    this.all = [];
    this.filter();
    this.fireEvent('clear', this);
  }

  /**
   * Asks the server for rows, and says whether it does. Only the newest request counts. One that fails leaves
   * the rows as they are.
   */
  load(options: LoadOptions = {}): boolean {
    if (!this.fireEvent('beforeload', this, options, options.callback)) return false;
    this.loading?.abort();
    this.loading = new AbortController();
    const { url, baseParams, reader, signal } = this;
    fetchRecords({
      url,
      params: { ...baseParams, ...options.params },
      reader,
      signal: AbortSignal.any([signal, this.loading.signal]),
      end: (loaded) => {
        if (loaded) {
          this.totalLength = loaded.total;
          this.loadData(loaded.records, options.add);
        } else this.fireEvent('loadexception', this, options);
        options.callback?.call(options.scope, this.rows, options, loaded !== undefined);
      },
    });
    return true;
  }

  /** Takes records, or a list of values for each. They replace the rows, or join them. */
  loadData(data: unknown[], add = false): void {
    const loaded = data.map((entry) => this.read(entry));
    this.all = add ? [...this.all, ...loaded] : loaded;
    this.arrange();
    this.fireEvent('datachanged', this);
    this.fireEvent('load', this, loaded, { add });
  }

  /** Without a field, the rows take up their last order again. */
  sort(field?: string, direction: SortDirection = 'ASC'): void {
    if (field) this.sortInfo = { field, direction };
    if (!this.sortInfo) return;
    this.arrange();
    this.fireEvent('datachanged', this);
  }

  filterBy(test: RowTest): void {
    this.passes = test;
    this.filter();
    this.fireEvent('datachanged', this);
  }

  clearFilter(): void {
    this.filterBy(() => true);
  }

  private read(entry: unknown): Row {
    const names = this.fields ?? [];
    const data = isArray(entry)
      ? Object.fromEntries(names.map((name, place) => [name, entry[place]]))
      : { ...(entry as object) };
    const row = new Row(data, entry);
    row.store = this;
    return row;
  }

  private arrange(): void {
    if (this.sortInfo) {
      const { field, direction } = this.sortInfo;
      const sign = direction === 'DESC' ? -1 : 1;
      this.all.sort((one, other) => sign * compareValues(one.get(field), other.get(field)));
    }
    this.filter();
  }

  private filter(): void {
    this.rows = this.all.filter(this.passes);
  }
}
