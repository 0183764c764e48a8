import {
  type Backend,
  isStorageFull,
  NO_SYNC_TIME,
  STORE_NAME,
  type StoredRecord,
  SYNC_TIME,
  type SyncListEntry,
} from './backend';

/** The storage belongs to the whole app, so the store's keys begin with its name. */
const PREFIX = `${STORE_NAME}.`;

const TYPES = 'CONTAINER_LIST';
const idsOf = (type: string) => `${type}-list`;

/** Keeps the records in the browser's storage, with lists of what is held beside them. */
export class WebBackend implements Backend {
  readonly kind = 'localstorage';

  constructor(private readonly storage: Storage) {}

  static open(): WebBackend | undefined {
    return globalThis.localStorage && new WebBackend(localStorage);
  }

  get(_type: string, key: string, answer: (value: string | null) => void): void {
    const value = this.read(key);
    queueMicrotask(() => answer(value));
  }

  /** The server takes a listed record for held, so it is listed last. */
  set(record: StoredRecord, movesSyncTime: boolean, report: (isDone: boolean) => void): void {
    const { key, type, id, value, serverdatetime } = record;
    this.write(key, value);
    this.addToList(idsOf(type), id);
    this.addToList(TYPES, type);
    if (movesSyncTime && !this.read(SYNC_TIME)) this.write(SYNC_TIME, serverdatetime);
    queueMicrotask(() => report(true));
  }

  remove(
    { key, type, id }: Pick<StoredRecord, 'key' | 'type' | 'id'>,
    report: (isDone: boolean) => void,
  ): void {
    this.storage.removeItem(PREFIX + key);
    if (!this.removeFromList(idsOf(type), id) && !this.removeFromList(TYPES, type)) this.clear();
    queueMicrotask(() => report(true));
  }

  removeAll(report: (isDone: boolean) => void): void {
    this.clear();
    queueMicrotask(() => report(true));
  }

  getSyncTime(answer: (time: string) => void): void {
    const time = this.read(SYNC_TIME) ?? '';
    queueMicrotask(() => answer(time));
  }

  updateSyncTime(time: string): void {
    if (this.keys().length > 0) this.write(SYNC_TIME, time);
  }

  getSyncList(answer: (list: SyncListEntry[]) => void): void {
    const synctime = this.read(SYNC_TIME) || NO_SYNC_TIME;
    const list = this.list(TYPES).map((type) => ({ keys: this.list(idsOf(type)), type, synctime }));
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

  private read(key: string): string | null {
    return this.storage.getItem(PREFIX + key);
  }

  private write(key: string, value: string): void {
    this.storage.setItem(PREFIX + key, value);
  }

  private keys(): string[] {
    return Object.keys(this.storage).filter((key) => key.startsWith(PREFIX));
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

  /** Gives the number of items left; an empty list goes. */
  private removeFromList(key: string, item: string): number {
    const left = this.list(key).filter((one) => one !== item);
    if (left.length > 0) this.write(key, left.join(','));
    else this.storage.removeItem(PREFIX + key);
    return left.length;
  }
}
