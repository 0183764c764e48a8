import { decode } from '#core/values/encoding';
import { container } from '../container/container';
import { lock, unlock } from '../login/passphraseCipher';

const storedKey = 'response';

/** A copy of the storage is of no use on another phone. */
const passphrase = (): string => container.device?.uuid ?? '';

/**
 * Keeps what the marketplace sent about the user when they signed on. The home page needs it at its
 * start.
 */
export const keepSignOnAnswer = (text: string): void =>
  localStorage.setItem(storedKey, lock(text, passphrase()));

/** An empty record when nothing is kept, or nothing that this phone can read. */
export function readSignOnAnswer(): Record<string, unknown> {
  try {
    const answer = decode(unlock(localStorage.getItem(storedKey) ?? '', passphrase()));
    return answer[0] ?? {};
  } catch {
    return {};
  }
}
