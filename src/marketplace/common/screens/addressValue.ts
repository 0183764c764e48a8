import { vq } from '#core/root';

/** Returns what the address says under a key. Ids stand there percent-encoded. */
export function addressValue(key: string): string {
  const value = vq.HashManager?.getHashData()[key] ?? '';
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
