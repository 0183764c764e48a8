import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isEmpty, isFunction } from '#core/values/kinds';
import { varnelStorage } from './deviceStorage';
import type { MetadataProvider, MetadataRecord, Report } from './provider';
import { SequentialLookup } from './sequentialLookup';

declare global {
  interface VqMetadata extends MetadataPersistence {
    manager: { getInstance(): MetadataPersistence };
    persist: typeof MetadataPersistence;
    varnelStorage: typeof varnelStorage;
  }
}

type ReadCallback = (value: string) => void;

/**
 * Keeps the server's description of its screens from one start to the next. It stores nothing
 * itself: the first provider that has a record returns it, and all of them store new records.
 */
export class MetadataPersistence {
  /** The providers, in the order in which they are asked. */
  readonly providerClass: MetadataProvider[] = [];

  /** A missing record is returned as the empty text. */
  getMetaData(type: string, id: string, callback: ReadCallback, scope: unknown = this): void {
    const deliver = (value: string) => callback.call(scope, value);
    new SequentialLookup(this.providerClass, type, id, deliver).askNext();
  }

  /** Returns the first answer that arrives, even an empty one. */
  getMetaDataOnPriority(
    type: string,
    id: string,
    callback: ReadCallback,
    scope: unknown = this,
  ): void {
    let delivered = false;
    const deliver = (value?: string | null) => {
      if (delivered) return;
      delivered = true;
      callback.call(scope, value ?? '');
    };
    const providers = isEmpty(type) || isEmpty(id) ? [] : this.providerClass;
    if (providers.length === 0) deliver();
    for (const provider of providers) {
      if (delivered) return;
      try {
        provider.getMetaData?.(type, id, deliver);
      } catch (error) {
        LOGGER.error('Error while fetching persisted data', error);
      }
    }
  }

  /** Without the flag, the record's time becomes the device's sync time. */
  storeMetaData(
    type: string,
    record: MetadataRecord,
    callback?: Report,
    scope?: unknown,
    syncTimeFlag?: string,
  ): void {
    if (isEmpty(type) || isEmpty(record)) return;
    const done = this.reportTo(callback, scope);
    for (const provider of this.providerClass) {
      provider.storeMetaData?.(type, record, done, this, syncTimeFlag);
    }
  }

  removeValue(type: string, id: string, callback?: Report, scope?: unknown): void {
    if (isEmpty(type) || isEmpty(id)) return;
    const done = this.reportTo(callback, scope);
    for (const provider of this.providerClass) provider.removeValue?.(type, id, done, this);
  }

  removeAll(callback?: Report, scope?: unknown): void {
    const done = this.reportTo(callback, scope);
    for (const provider of this.providerClass) provider.removeAll?.(done, this);
  }

  /** The device has the server's metadata up to this time of the server. */
  updateSyncTime(time: string): void {
    vq.persist?.updateSyncTime(time);
  }

  private reportTo(callback: Report | undefined, scope: unknown = this): Report {
    return (...report) => {
      if (isFunction(callback)) callback.apply(scope, report);
    };
  }
}

export const metadataCache = new MetadataPersistence();

metadataCache.providerClass.push(varnelStorage);

vq.metadata = Object.assign(metadataCache, {
  manager: { getInstance: () => metadataCache },
  persist: MetadataPersistence,
  varnelStorage,
});
