import type { Emitter, EmitterSettings } from '../base/emitter';

export interface RowLike {
  id: string | number;
  data: Record<string, unknown>;
  /** Holds the record as the server has sent it. */
  json?: unknown;
  dirty: boolean;
  modified?: Record<string, unknown>;
  get(field: string): unknown;
  set(field: string, value: unknown): void;
  commit(): void;
  copy(id?: string): RowLike;
}

export interface StoreSettings extends EmitterSettings {
  id?: string;
  fields?: (string | { name: string; type?: string; mapping?: string; direction?: string })[];
  /** Has records, or a list of values for each. */
  data?: unknown[];
}

/** Lists and drop-downs draw the rows of a store and follow its events. */
export interface StoreLike extends Emitter {
  readonly rows: RowLike[];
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
  sort(field: string, direction?: 'ASC' | 'DESC'): void;
  filterBy(test: (row: RowLike) => boolean): void;
  clearFilter(): void;
}
