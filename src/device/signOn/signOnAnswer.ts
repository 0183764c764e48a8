import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { digestOf } from '#core/values/digest';
import { decode } from '#core/values/encoding';
import { forgetUserName } from '../startUp/keptPreferences';
import { lockForDevice, unlockOnDevice } from './deviceCipher';

const storedKey = 'response';

/** Where a window keeps a mark of the sign-on with which the app has started there. */
const windowKey = 'signOn';

/** Where the signing service leaves its result, which names the user's contract. It uses either storage. */
const signingKey = 'conesignresp';

/** Under these names, screens keep what the user has set in their lists, those of the desktop under the second one. */
const ofSession = /^(zav_|ys-)/;

/** The stored answer that this page has read first. No two sign-ons store the same. */
let ownAnswer: string | null | undefined;

/** Returns false if somebody has signed on in this browser since this page has started or joined a session. */
export const isLatestSignOn = (): boolean =>
  ownAnswer === undefined || ownAnswer === localStorage.getItem(storedKey);

/**
 * Call this when the user has signed on once more in another window, and this page goes on in that session. Its logout
 * then ends that one.
 */
export function joinLatestSignOn(): void {
  ownAnswer = localStorage.getItem(storedKey);
  sessionStorage.setItem(windowKey, digestOf(ownAnswer));
}

/**
 * Deletes what the user has left in this window. Otherwise the next user's lists would open with this user's page and
 * filter.
 */
export function forgetScreens(): void {
  for (const name of Object.keys(sessionStorage)) {
    if (name === signingKey || ofSession.test(name)) sessionStorage.removeItem(name);
  }
}

/** Another user may have signed on in another window since this one was left, as for the page of a service. */
function claimWindow(): void {
  const mark = sessionStorage.getItem(windowKey);
  joinLatestSignOn();
  if (mark && mark !== sessionStorage.getItem(windowKey)) forgetScreens();
}

/** Deletes the data of one user, so that the next user's session does not start with it. */
export function forgetUser(): void {
  for (const name of [storedKey, signingKey]) localStorage.removeItem(name);
  forgetUserName();
  needs.metadata.removeValue('USER_IMAGE', 'USER_IMAGE');
  forgetScreens();
}

/** Stores the marketplace's data about the user. The home page needs it at its start. */
export async function keepSignOnAnswer(text: string): Promise<void> {
  // If the storage is full, the app starts without the data. The data of the previous user must not
  // stay.
  forgetUser();
  try {
    localStorage.setItem(storedKey, await lockForDevice(text));
  } catch (error) {
    LOGGER.error('The answer to the sign-on could not be kept', error);
  }
}

/** Returns whether somebody has signed on in this browser, and has not logged out. */
export const hasSignedOn = (): boolean => localStorage.getItem(storedKey) !== null;

/** Returns an empty record if nothing is stored, or nothing that this phone can read. */
export async function readSignOnAnswer(): Promise<Record<string, unknown>> {
  if (ownAnswer === undefined) claimWindow();
  try {
    const answer = decode(await unlockOnDevice(localStorage.getItem(storedKey) ?? ''));
    return answer[0] ?? {};
  } catch {
    return {};
  }
}
