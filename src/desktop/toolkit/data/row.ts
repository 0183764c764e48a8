import { id as newId } from '#core/values/ids';
import type { Store } from './store';

/** One record of a store. */
export class Row {
  /** The store is told of every change. */
  store?: Store;
  /** For each field changed since the last commit, its value before that. */
  modified?: Record<string, unknown>;

  constructor(
    readonly data: Record<string, unknown>,
    /** The record as it was given. */
    readonly json?: unknown,
    readonly id: string | number = newId(),
  ) {}

  get dirty(): boolean {
    return this.modified !== undefined;
  }

  get(field: string): unknown {
    return this.data[field];
  }

  set(field: string, value: unknown): void {
    const earlier = this.data[field];
    if (earlier === value) return;
    this.modified = { [field]: earlier, ...this.modified };
    this.data[field] = value;
    this.store?.fireEvent('update', this.store, this);
  }

  commit(): void {
    this.modified = undefined;
    this.store?.fireEvent('update', this.store, this);
  }

  /** Returns a copy that belongs to no store yet. */
  copy(id?: string): Row {
    return new Row({ ...this.data }, this.json, id);
  }
}
