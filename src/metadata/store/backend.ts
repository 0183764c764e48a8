/** Only the first two are built; callers know the other names, too. */
export type StorageKind = 'whatwg_db' | 'localstorage' | 'globalstorage' | 'sessionstorage';

export interface StoredRecord {
  key: string;
  type: string;
  /** Holds the record's own id within its type. */
  id: string;
  value: string;
  serverdatetime: string;
}

/** Describes what the device holds of one type. */
export interface SyncListEntry {
  keys: string[];
  type: string;
  synctime: string;
}

/** Describes a place for records on the device. It answers later, never within the call. */
export interface Backend {
  readonly kind: StorageKind | '';
  get(type: string, key: string, answer: (value: string | null) => void): void;
  /** Throws, and doesn't report, when web storage refuses the record. */
  set(record: StoredRecord, movesSyncTime: boolean, report: (isDone: boolean) => void): void;
  remove(
    record: Pick<StoredRecord, 'key' | 'type' | 'id'>,
    report: (isDone: boolean) => void,
  ): void;
  /** The sync time goes, too. */
  removeAll(report: (isDone: boolean) => void): void;
  getSyncTime(answer: (time: string) => void): void;
  updateSyncTime(time: string): void;
  getSyncList(answer: (list: SyncListEntry[]) => void): void;
  /** Returns whether a small record still fits. */
  hasRoom(): boolean;
}

export const storeName = 'vq.metadata';

/** This is the sync time's key. */
export const syncTimeKey = '$synctime$';

/** Stands in the sync list while no sync time is known. */
export const noSyncTime = '01/01/1970 00:00:00';

const quotaExceededCode = 22;

export function isStorageFull(error: unknown): boolean {
  const { code, name } = (error ?? {}) as { code?: number | string; name?: string };
  return Number(code) === quotaExceededCode || name === 'QUOTA_EXCEEDED_ERR';
}
