import type { RequestParams } from '#core/server/requestConfig';
import { isArray, isString } from '#core/values/kinds';
import type { SortDirection } from '#kit/lists/sorting';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { type RequestOptions, request } from '../requests/request';
import { compareValues } from './compareValues';
import { groupRows } from './groupRows';
import { Reader, type ReaderSettings, type ReadRecords } from './reader';
import { Row } from './row';

export interface SortInfo {
  field: string;
  direction: SortDirection;
}

export interface StoreSettings extends EmitterSettings, Pick<RequestOptions, 'mustHave'> {
  /** The id by which `findStore` finds the store. */
  id?: string;
  /** The names of the values in records that are lists. */
  fields?: string[];
  /** Records, or a list of values for each. */
  data?: unknown[];
  sortInfo?: SortInfo;
  /** True if the server sorts the rows, so that they keep their order here. */
  remoteSort?: boolean;
  /** The address that answers `load`. */
  url?: string;
  /** Fields of each request. */
  baseParams?: RequestParams;
  /** A script may also give the reader of another store. */
  reader?: ReaderSettings | Reader;
}

export interface LoadOptions {
  params?: RequestParams;
  /** If true, the rows are added to those held. */
  add?: boolean;
  /** Runs at the end of the load. `isLoaded` tells whether rows have come. */
  callback?(rows: Row[], options: LoadOptions, isLoaded: boolean): void;
  scope?: unknown;
}

type RowTest = (row: Row) => boolean;

/** Returns a number below 0 when the first row stands before the other. */
export type Comparison = (one: Row, other: Row) => number;

const stores = new Map<string, Store>();

/** Returns the live store of this id. */
export const findStore = (id: string): Store | undefined => stores.get(id);

/** A load that is about to be sent. Its parameters are a copy, so listeners may change them. */
export interface PreparedLoad extends LoadOptions {
  params: RequestParams;
}

/** Holds the rows of a list, a drop-down or a grid. Whatever draws them follows the store's events. */
export class Store extends Emitter {
  id?: string;
  fields?: string[];
  sortInfo?: SortInfo;
  remoteSort?: boolean;
  url?: string;
  baseParams?: RequestParams;
  mustHave?: RequestOptions['mustHave'];
  declare reader: Reader;
  /** The field that tells the records of the last answer apart, if the server has named one. */
  uniqueColumn?: string;
  /** True from the start of a load to its end. */
  declare isLoading: boolean;
  /** True while listeners may still change or refuse a load. */
  declare isStarting: boolean;
  /** The options of the last load, as its caller gave them. */
  lastOptions?: LoadOptions;
  /** The number of rows that the server has, also those that it hasn't sent. */
  declare totalLength: number;
  /** The index of the first row held. A long list holds only a part of its rows, but counts them all. */
  declare first: number;
  protected loading?: AbortController;
  /** The rows that the filter lets through. */
  declare rows: Row[];
  declare private all: Row[];
  declare private passes: RowTest;

  constructor(settings?: StoreSettings) {
    super(settings);
  }

  override construct({ data = [], reader, ...settings }: StoreSettings = {}): void {
    super.construct(settings);
    this.reader = new Reader(reader instanceof Reader ? reader.settings : reader);
    this.isLoading = false;
    this.isStarting = false;
    this.first = 0;
    this.passes = () => true;
    this.all = this.readAll(data);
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
    return this.rows[position - this.first];
  }

  indexOf(row: Row): number {
    const index = this.rows.indexOf(row);
    return index < 0 ? index : index + this.first;
  }

  /**
   * Returns the index of a row that the store has held before. Only a long list, which holds a part, has such rows.
   */
  indexBeyond(_row: Row): number | undefined {
    return undefined;
  }

  /** This method and the next two also find rows that the filter hides. */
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
   * Returns the first row whose field begins with a text, in any letter case, or matches a pattern. The search begins
   * at an index among the rows on show, and goes on from the top.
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
    this.insert(this.first + this.getCount(), rows);
  }

  insert(position: number, rows: Row | Row[]): void {
    const added = [rows].flat();
    const next = this.getAt(position);
    const index = next ? this.all.indexOf(next) : this.all.length;
    for (const row of added) row.store = this;
    this.all = this.inGroups([...this.all.slice(0, index), ...added, ...this.all.slice(index)]);
    this.filter();
    const shown = added.filter(this.passes);
    // New rows join their groups, which may be far apart.
    if (this.getGroupState()) this.fireEvent('datachanged', this);
    else if (shown[0]) this.fireEvent('add', this, shown, this.indexOf(shown[0]));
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
   * Requests rows, and says whether a request was sent. Only the newest one counts. After a failure, the rows stay as
   * they are.
   */
  load(options: LoadOptions = {}): boolean {
    this.lastOptions = options;
    return this.execute({ ...options, params: { ...this.baseParams, ...options.params } });
  }

  /** Sends the request of a load, unless a listener refuses it. */
  protected execute(options: PreparedLoad): boolean {
    this.isLoading = true;
    this.isStarting = true;
    const isWanted = this.fireEvent('beforeload', this, options, this.answerFor(options));
    this.isStarting = false;
    if (!isWanted) {
      // An earlier load may still run.
      this.isLoading = this.loading !== undefined;
      return false;
    }
    this.stopLoading();
    const loading = new AbortController();
    this.loading = loading;
    this.isLoading = true;
    // From here on, no listener can refuse the load.
    this.fireEvent('loadstart', this, options);
    this.ask(options.params, loading, (read) => {
      this.stopLoading();
      if (read) this.loadRecords(read, options);
      else {
        this.fireEvent('loadexception', this, options);
        options.callback?.call(options.scope, [], options, false);
      }
    });
    return true;
  }

  /**
   * Requests records, and passes the answer on unless the call is aborted. An answer without a list counts as a
   * failure.
   */
  protected ask(
    params: RequestParams,
    asking: AbortController,
    end: (read?: ReadRecords) => void,
  ): void {
    const fail = () => {
      if (asking.signal.aborted) return;
      this.reader.lastAnswer = undefined;
      end();
    };
    request({
      url: this.url,
      params,
      mustHave: this.mustHave,
      signal: AbortSignal.any([this.signal, asking.signal]),
      success: ({ responseText }) => end(this.reader.read(responseText)),
      failure: fail,
      // The page reports some failures to the user itself, and then drops the callbacks above.
      callback: fail,
    });
  }

  /** Listeners of "beforeload" may answer a load themselves, in stores that let them. */
  protected answerFor(_options: PreparedLoad): ((answer: never) => void) | undefined {
    return undefined;
  }

  protected stopLoading(): void {
    this.loading?.abort();
    this.loading = undefined;
    this.isLoading = false;
  }

  /** Adds the records of an answer, or replaces the rows with them. */
  protected loadRecords({ records, total }: ReadRecords, options: LoadOptions): void {
    const loaded = this.readAll(records);
    this.totalLength = total;
    if (options.add) this.append(loaded);
    else this.replaceRows(loaded);
    this.fireEvent('load', this, loaded, options);
    options.callback?.call(options.scope, loaded, options, true);
  }

  /** Adds records, or replaces the rows with them. Each may also be a list of values. */
  loadData(data: unknown[], add = false): void {
    const loaded = this.readAll(data);
    const rows = add ? [...this.all, ...loaded] : loaded;
    this.totalLength = add ? Math.max(this.totalLength, rows.length) : rows.length;
    this.replaceRows(rows);
    this.fireEvent('load', this, loaded, { add });
  }

  /** Without a field, the rows are sorted as they were last. */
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

  /** A record that the store already holds gets the new values. */
  protected append(loaded: Row[]): void {
    const held = new Map(this.all.map((row) => [row.id, row]));
    const added = loaded.filter(({ id }) => !held.has(id));
    this.totalLength = Math.max(this.totalLength, this.all.length + added.length);
    this.add(added);
    for (const { id, data } of loaded) {
      const row = held.get(id);
      if (!row) continue;
      Object.assign(row.data, data);
      row.commit();
    }
    if (!this.remoteSort) this.sort();
  }

  private replaceRows(rows: Row[]): void {
    this.hold(rows);
    this.fireEvent('datachanged', this);
  }

  /** Replaces all rows without an event. */
  protected hold(rows: Row[]): void {
    this.all = rows;
    this.arrange();
  }

  /** Returns the field by which the rows are grouped. The store keeps the rows of a group together. */
  getGroupState(): string | undefined {
    return undefined;
  }

  /** Returns the comparison by which the rows are sorted, or nothing if they stay as they come. */
  protected comparison(): Comparison | undefined {
    if (!this.sortInfo) return undefined;
    const { field, direction } = this.sortInfo;
    const sign = direction === 'DESC' ? -1 : 1;
    return (one, other) => sign * compareValues(one.get(field), other.get(field));
  }

  /** Returns the id that a record brings along. A copy of the record has the same one. */
  keyOf(record: unknown): string | number | undefined {
    return this.reader.idOf(record);
  }

  /** Returns the id for the row of a record. Its index among those that come with it may serve as one. */
  protected idOf(record: unknown, _index: number): string | number | undefined {
    return this.keyOf(record);
  }

  protected readAll(entries: unknown[]): Row[] {
    return entries.map((entry, index) => this.read(entry, index));
  }

  private read(entry: unknown, index: number): Row {
    const names = this.fields ?? [];
    const data = isArray(entry)
      ? Object.fromEntries(names.map((name, position) => [name, entry[position]]))
      : { ...(entry as object) };
    const row = new Row(data, entry, this.idOf(entry, index));
    row.store = this;
    return row;
  }

  private arrange(): void {
    const comparison = this.remoteSort ? undefined : this.comparison();
    if (comparison) this.all.sort(comparison);
    this.all = this.inGroups(this.all);
    this.filter();
  }

  private inGroups(rows: Row[]): Row[] {
    const field = this.getGroupState();
    return field ? [...groupRows(rows, field).values()].flat() : rows;
  }

  private filter(): void {
    this.rows = this.all.filter(this.passes);
  }
}
