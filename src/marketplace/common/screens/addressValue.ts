import { vq } from '#core/root';

/**
 * Returns what the address says under a key, or what an earlier one has said. Other pairs can be given in
 * their place. Ids stand there percent-encoded.
 */
export function addressValue(key: string, pairs = vq.HashManager?.getHashData()): string {
  const value = pairs?.[key] ?? '';
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
