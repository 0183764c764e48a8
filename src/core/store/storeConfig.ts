import type { ReaderConfig } from './storeReader';
import type { Fields, StoreRecord } from './storeRecord';

export interface ListRenderer {
  records?: StoreRecord[];
  eventHandler?: { updateData(records: StoreRecord[]): void };
}

/** The view that a store serves. */
export interface StoreScope {
  store?: unknown;
  renderer?: ListRenderer;
}

export interface StoreConfig {
  /** The parameters of the list request. The store changes this object itself. */
  params: Fields;
  reader: ReaderConfig;
  scope: StoreScope;
  /** Functions by the names of their events. Other members are ignored. */
  listeners?: Record<string, unknown>;
  /** Page size. */
  bufferSize?: number | string;
  /** With false, a page replaces the previous one instead of following it. */
  accumulate?: boolean;
  autoLoad?: boolean;
  /** The widget whose business code is asked for local records. */
  containerId?: string;
  dataController?: boolean;
  /** With this, "load" also passes on the new records and their merged form. */
  completeDataCtrlDetails?: boolean;
  id?: string;
  groupEnabled?: boolean;
  groupingColumns?: unknown;
}
