import { vq } from '#core/root';

/**
 * Returns the value of a key in this address or an earlier one, or in other pairs if they are given. In addresses,
 * ids are percent-encoded.
 */
export function addressValue(key: string, pairs = vq.HashManager?.getHashData()): string {
  const value = pairs?.[key] ?? '';
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
