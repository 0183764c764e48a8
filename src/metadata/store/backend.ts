/** Only the first two exist, but callers know the other names, too. */
export type StorageKind = 'whatwg_db' | 'localstorage' | 'globalstorage' | 'sessionstorage';

export interface StoredRecord {
  key: string;
  type: string;
  /** The record's id within its type. */
  id: string;
  value: string;
  serverdatetime: string;
}

/** What the device has stored of one type. */
export interface SyncListEntry {
  keys: string[];
  type: string;
  synctime: string;
}

/** Stores records on the device. It always answers asynchronously. */
export interface Backend {
  readonly kind: StorageKind | '';
  get(type: string, key: string, answer: (value: string | null) => void): void;
  /** Throws, and does not report, if web storage refuses the record. */
  set(record: StoredRecord, movesSyncTime: boolean, report: (isDone: boolean) => void): void;
  remove(
    record: Pick<StoredRecord, 'key' | 'type' | 'id'>,
    report: (isDone: boolean) => void,
  ): void;
  /** Also removes the sync time. */
  removeAll(report: (isDone: boolean) => void): void;
  getSyncTime(answer: (time: string) => void): void;
  updateSyncTime(time: string): void;
  getSyncList(answer: (list: SyncListEntry[]) => void): void;
  /** Returns whether there is room for another small record. */
  hasRoom(): boolean;
}

export const storeName = 'vq.metadata';

/** The key of the sync time. */
export const syncTimeKey = '$synctime$';

/** The time in the sync list if there is no sync time. */
export const noSyncTime = '01/01/1970 00:00:00';

const quotaExceededCode = 22;

export function isStorageFull(error: unknown): boolean {
  const { code, name } = (error ?? {}) as { code?: number | string; name?: string };
  return Number(code) === quotaExceededCode || name === 'QUOTA_EXCEEDED_ERR';
}
