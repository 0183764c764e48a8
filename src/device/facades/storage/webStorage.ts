import { vq } from '#core/root';
import { createFacade } from '../facade';

declare global {
  interface VqEnvStorage {
    local: typeof local;
    session: typeof session;
  }
}

interface WebStorageOperations {
  /** The record's first member is the key and its second the value, whatever their names. */
  setItem(record: { key: string; value: unknown }): void;
  getItem(key: string): string | null | undefined;
}

/** Texts that outlive a restart of the app. */
export const local = createFacade<WebStorageOperations>('storage', {
  setItem: { feature: 'set Item' },
  getItem: { feature: 'get Item' },
});

/** Texts that end with the web view. */
export const session = createFacade<WebStorageOperations>('storage', {
  setItem: {},
  getItem: { feature: 'get Item' },
});

Object.assign(vq.env.storage, { local, session });
