import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { decode } from '#core/values/encoding';
import { container } from '../container/container';
import { lock, unlock } from '../login/passphraseCipher';
import { forgetUserName } from '../startUp/keptPreferences';

const storedKey = 'response';

/** Under these names, screens keep what the user has set in their lists, those of the desktop under the second one. */
const ofSession = /^(zav_|ys-)/;

/** With this key, a copy of the storage is useless on another phone. */
const passphrase = (): string => container.device?.uuid ?? '';

/** Deletes the data of one user, so that the next user's session does not start with it. */
export function forgetUser(): void {
  localStorage.removeItem(storedKey);
  forgetUserName();
  needs.metadata.removeValue('USER_IMAGE', 'USER_IMAGE');
  // Otherwise the next user's lists would open with this user's page and filter.
  for (const name of Object.keys(sessionStorage)) {
    if (ofSession.test(name)) sessionStorage.removeItem(name);
  }
}

/** Stores the marketplace's data about the user. The home page needs it at its start. */
export function keepSignOnAnswer(text: string): void {
  // If the storage is full, the app starts without the data. The data of the previous user must not
  // stay.
  forgetUser();
  runSafely(() => localStorage.setItem(storedKey, lock(text, passphrase())));
}

/** Returns an empty record if nothing is stored, or nothing that this phone can read. */
export function readSignOnAnswer(): Record<string, unknown> {
  try {
    const answer = decode(unlock(localStorage.getItem(storedKey) ?? '', passphrase()));
    return answer[0] ?? {};
  } catch {
    return {};
  }
}
