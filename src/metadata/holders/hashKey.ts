import { metadataCache } from '../cache/metadataCache';

declare global {
  interface VqMetadata {
    URLhashencryption: typeof hashKey;
  }
}

let key: string | null = null;

/** The key with which the web binding encrypts its page addresses. It is kept only in memory. */
export const hashKey = {
  initalize({ PASSWORD }: { PASSWORD: string }): void {
    key = PASSWORD;
  },
  getGeneratedPassword: (): string | null => key,
};

Object.assign(metadataCache, { URLhashencryption: hashKey });
