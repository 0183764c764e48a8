import { runSafely } from '#core/log/runSafely';
import {
  type Backend,
  isStorageFull,
  noSyncTime,
  type StoredRecord,
  type SyncListEntry,
  storeName,
  syncTimeKey,
} from './backend';

/** The whole app shares the storage, so the store's keys begin with its name. */
const prefix = `${storeName}.`;

const typesKey = 'CONTAINER_LIST';
const idsOf = (type: string) => `${type}-list`;

/** Its value changes whenever all records are removed, as for another user. It is no record, so its name has another prefix. */
const generationKey = `${storeName}-generation`;

/**
 * Stores the records in the browser's storage, together with lists of their ids. All windows share these. A window whose
 * user was followed by another one stores and removes nothing more, since its last answers describe the former user's
 * screens.
 */
export class WebBackend implements Backend {
  readonly kind = 'localstorage';
  /** The one to which this window's records belong. */
  private generation: string;

  constructor(private readonly storage: Storage) {
    this.generation = storage.getItem(generationKey) ?? '';
  }

  static open(): WebBackend | undefined {
    return globalThis.localStorage && new WebBackend(localStorage);
  }

  get(_type: string, key: string, answer: (value: string | null) => void): void {
    const value = this.read(key);
    queueMicrotask(() => answer(value));
  }

  /**
   * The server assumes that the device has each listed record, so the record is stored before it is
   * listed.
   */
  set(record: StoredRecord, movesSyncTime: boolean, report: (isDone: boolean) => void): void {
    const { key, type, id, value, serverdatetime } = record;
    const isOwn = this.ownsRecords();
    if (isOwn) {
      this.write(key, value);
      this.addToList(idsOf(type), id);
      this.addToList(typesKey, type);
      if (movesSyncTime && !this.read(syncTimeKey)) this.write(syncTimeKey, serverdatetime);
    }
    queueMicrotask(() => report(isOwn));
  }

  remove(
    { key, type, id }: Pick<StoredRecord, 'key' | 'type' | 'id'>,
    report: (isDone: boolean) => void,
  ): void {
    const isOwn = this.ownsRecords();
    if (isOwn) {
      this.storage.removeItem(prefix + key);
      if (!this.removeFromList(idsOf(type), id) && !this.removeFromList(typesKey, type))
        this.clear();
    }
    queueMicrotask(() => report(isOwn));
  }

  /** This window's records are gone in any case. */
  removeAll(report: (isDone: boolean) => void): void {
    if (this.ownsRecords()) {
      this.clear();
      runSafely(() => this.beginGeneration());
    }
    queueMicrotask(() => report(true));
  }

  getSyncTime(answer: (time: string) => void): void {
    const time = this.read(syncTimeKey) ?? '';
    queueMicrotask(() => answer(time));
  }

  updateSyncTime(time: string): void {
    if (this.ownsRecords() && this.keys().length > 0) this.write(syncTimeKey, time);
  }

  getSyncList(answer: (list: SyncListEntry[]) => void): void {
    const synctime = this.read(syncTimeKey) || noSyncTime;
    const list = this.list(typesKey).map((type) => ({
      keys: this.list(idsOf(type)),
      type,
      synctime,
    }));
    queueMicrotask(() => answer(list));
  }

  hasRoom(): boolean {
    try {
      this.write('QUOTA_SIZE', 'AVAILABLE');
      return true;
    } catch (error) {
      return !isStorageFull(error);
    }
  }

  /** Storage that is full refuses the mark like any record. */
  private beginGeneration(): void {
    const generation = `${Date.now()} ${Math.random()}`;
    this.storage.setItem(generationKey, generation);
    this.generation = generation;
  }

  private ownsRecords(): boolean {
    const present = this.storage.getItem(generationKey);
    return present === null || present === this.generation;
  }

  private read(key: string): string | null {
    return this.storage.getItem(prefix + key);
  }

  private write(key: string, value: string): void {
    this.storage.setItem(prefix + key, value);
  }

  private keys(): string[] {
    return Object.keys(this.storage).filter((key) => key.startsWith(prefix));
  }

  private clear(): void {
    for (const key of this.keys()) this.storage.removeItem(key);
  }

  private list(key: string): string[] {
    return this.read(key)?.split(',') ?? [];
  }

  private addToList(key: string, item: string): void {
    const items = this.list(key);
    if (!items.includes(item)) this.write(key, [...items, item].join(','));
  }

  /** Returns the number of items left. An empty list is removed. */
  private removeFromList(key: string, item: string): number {
    const left = this.list(key).filter((one) => one !== item);
    if (left.length > 0) this.write(key, left.join(','));
    else this.storage.removeItem(prefix + key);
    return left.length;
  }
}
