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
  /** Parameters of the list request; the store goes on writing into this very object. */
  params: Fields;
  reader: ReaderConfig;
  scope: StoreScope;
  /** Functions by event name; other members are passed over. */
  listeners?: Record<string, unknown>;
  /** Page size. */
  bufferSize?: number | string;
  /** False lets a page replace the one before instead of following it. */
  accumulate?: boolean;
  autoLoad?: boolean;
  /** The widget whose business code is asked for local records. */
  containerId?: string;
  dataController?: boolean;
  /** "load" also carries the new records and their merged form. */
  completeDataCtrlDetails?: boolean;
  id?: string;
  groupEnabled?: boolean;
  groupingColumns?: unknown;
}
