import type { SortDirection } from '#kit/lists/sorting';
import type { Emitter, EmitterSettings } from '../base/emitter';

export interface RowLike {
  readonly id: string | number;
  readonly data: Record<string, unknown>;
  /** Holds the record as it was given. */
  readonly json?: unknown;
  readonly dirty: boolean;
  modified?: Record<string, unknown>;
  store?: StoreLike;
  get(field: string): unknown;
  set(field: string, value: unknown): void;
  commit(): void;
  copy(id?: string): RowLike;
}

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
}

/** Lists and drop-downs draw the rows of a store and follow its events. */
export interface StoreLike extends Emitter {
  readonly rows: RowLike[];
  sortInfo?: SortInfo;
  getCount(): number;
  getAt(position: number): RowLike | undefined;
  getById(id: string | number): RowLike | undefined;
  indexOf(row: RowLike): number;
  find(field: string, value: unknown): RowLike | undefined;
  queryBy(test: (row: RowLike) => boolean): RowLike[];
  add(rows: RowLike | RowLike[]): void;
  insert(position: number, rows: RowLike | RowLike[]): void;
  remove(row: RowLike): void;
  removeAll(): void;
  loadData(data: unknown[], add?: boolean): void;
  sort(field?: string, direction?: SortDirection): void;
  filterBy(test: (row: RowLike) => boolean): void;
  clearFilter(): void;
}
