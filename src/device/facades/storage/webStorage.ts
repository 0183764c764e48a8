import { vq } from '#core/root';
import { createFacade } from '../facade';

declare global {
  interface VqEnvStorage {
    local: typeof local;
    session: typeof session;
  }
}

interface WebStorageOperations {
  /** The record's first member is the key, and the second one the value, whatever their names. */
  setItem(record: { key: string; value: unknown }): void;
  getItem(key: string): string | null | undefined;
}

/** Stores texts that are kept when the app restarts. */
export const local = createFacade<WebStorageOperations>('storage', {
  setItem: { feature: 'set Item' },
  getItem: { feature: 'get Item' },
});

/** Stores texts that are deleted with the web view. */
export const session = createFacade<WebStorageOperations>('storage', {
  setItem: {},
  getItem: { feature: 'get Item' },
});

Object.assign(vq.env.storage, { local, session });
