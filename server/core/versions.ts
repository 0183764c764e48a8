import { createHmac, randomBytes } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { RequestFault } from './transport/requestFault';

/** Keeps anybody from guessing by its version what a record holds, since the app doesn't get all of it. */
const key = randomBytes(32);

/**
 * Returns the field with the version of what is stored, which is the same for the same content. It belongs into each
 * record that the app saves as a whole, and into the answer to that. The app sends it back with the record.
 */
export const versionOf = (stored: unknown) => ({
  VERSION: createHmac('sha256', key).update(JSON.stringify(stored)).digest('hex').slice(0, 16),
});

interface Save {
  /** The version that the app has sent. */
  version: unknown;
  stored: unknown;
  /** Would replace what is stored. */
  next: unknown;
}

/**
 * Returns whether a save would undo one from another window or device. It may come without a version, since scripts may
 * send none. It may also come again, since its answer can get lost, and then it changes nothing.
 */
export const isOlder = ({ version, stored, next }: Save): boolean =>
  Boolean(version) && version !== versionOf(stored).VERSION && !isDeepStrictEqual(next, stored);

/** Tells the user how to go on. The name says what they have changed, as in "The profile". */
export const olderReason = (name: string): string =>
  `${name} has changed since you opened it here, so your changes are not saved. Open it again, and repeat them.`;

/** Refuses such a save. */
export function refuseOlder(name: string, save: Save): void {
  if (isOlder(save)) throw new RequestFault(olderReason(name));
}
