import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { type Backend, isStorageFull, type SyncListEntry } from './backend';
import { noBackend } from './noBackend';
import { SqlBackend } from './sqlBackend';
import { WebBackend } from './webBackend';

declare global {
  interface VqRoot {
    /** Undefined until the store's module has loaded. */
    persist?: DeviceStore;
  }
}

/**
 * Stores metadata records on the device, and the time of the server up to which they are complete.
 */
export class DeviceStore {
  /** The first error for lack of space stops all writing until the app starts again. */
  private isQuotaAvailable = true;

  constructor(private readonly store: Backend) {}

  getStore(): Backend {
    return this.store;
  }

  /** Returns the empty text if the device cannot store records. */
  getStorageKind(): Backend['kind'] {
    return this.store.kind;
  }

  /** Returns whether it is worth trying to store a record. */
  hasRoom(): boolean {
    return this.isQuotaAvailable && this.store.hasRoom();
  }

  /**
   * Reports nothing if the record is refused for lack of space. An earlier one then goes, too, since the app asks the
   * server for a missing record, but never for an outdated one. With any text as the last argument, the sync time does
   * not change.
   */
  setValue(
    key: string,
    type: string,
    data: unknown,
    serverdatetime: string,
    metadataid: string,
    callback?: (isDone: boolean, value: string) => void,
    scope: unknown = this,
    syncTimeUpdate?: string,
  ): void {
    const value = isString(data) ? data : encode(data);
    const record = { key, type, id: metadataid, value, serverdatetime };
    if (this.isQuotaAvailable) {
      this.write(type, () =>
        this.store.set(record, !syncTimeUpdate, (isDone) =>
          callback?.call(scope, isDone, isDone ? value : ''),
        ),
      );
    }
    if (!this.isQuotaAvailable) this.write(type, () => this.store.remove(record, () => {}));
  }

  getValue(
    type: string,
    key: string,
    callback: (value: string | null) => void,
    scope: unknown = this,
  ): void {
    this.store.get(type, key, (value) => callback.call(scope, value));
  }

  removeValue(
    key: string,
    type: string,
    id: string,
    callback?: (isDone: boolean) => void,
    scope: unknown = this,
  ): void {
    this.store.remove({ key, type, id }, (isDone) => callback?.call(scope, isDone));
  }

  removeAll(callback?: (isDone: boolean) => void, scope: unknown = this): void {
    this.store.removeAll((isDone) => callback?.call(scope, isDone));
  }

  updateSyncTime(time: string): void {
    this.write('sync time', () => this.store.updateSyncTime(time));
  }

  getSyncTime(callback: (time: string) => void, scope: unknown = this): void {
    this.store.getSyncTime((time) => callback.call(scope, time));
  }

  getSyncList(callback: (list: SyncListEntry[]) => void, scope: unknown = this): void {
    this.store.getSyncList((list) => callback.call(scope, list));
  }

  private write(what: string, run: () => void): void {
    try {
      run();
    } catch (error) {
      if (isStorageFull(error)) this.isQuotaAvailable = false;
      LOGGER.error('Error while persisting data', what, error);
    }
  }
}

/** Returns the phone's database if there is one, and otherwise the browser's storage. */
function openBackend(): Backend {
  for (const kind of [SqlBackend, WebBackend]) {
    try {
      const backend = kind.open();
      if (backend) return backend;
    } catch (error) {
      LOGGER.error(error);
    }
  }
  return noBackend;
}

export const deviceStore = new DeviceStore(openBackend());

vq.persist = deviceStore;
