import { runSafely } from '#core/log/runSafely';
import { decode } from '#core/values/encoding';
import { container } from '../container/container';
import { lock, unlock } from '../login/passphraseCipher';

const storedKey = 'response';

/** A copy of the storage is of no use on another phone. */
const passphrase = (): string => container.device?.uuid ?? '';

/** Takes away what would follow the user into the session of the next one. */
export function forgetUser(): void {
  localStorage.removeItem(storedKey);
  // The next user's lists would open at this user's page, and with this user's filter.
  for (const name of Object.keys(sessionStorage)) {
    if (name.startsWith('zav_')) sessionStorage.removeItem(name);
  }
}

/**
 * Keeps what the marketplace sent about the user when they signed on. The home page needs it at its
 * start.
 */
export function keepSignOnAnswer(text: string): void {
  // The app starts without it when the storage is full, but not with that of the user before.
  forgetUser();
  runSafely(() => localStorage.setItem(storedKey, lock(text, passphrase())));
}

/** Returns an empty record when nothing is kept, or nothing that this phone can read. */
export function readSignOnAnswer(): Record<string, unknown> {
  try {
    const answer = decode(unlock(localStorage.getItem(storedKey) ?? '', passphrase()));
    return answer[0] ?? {};
  } catch {
    return {};
  }
}
