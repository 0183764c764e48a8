/*
 * Checks which saves `refuseOlder` lets through, given the version sent, the stored record and the
 * next one.
 */
import { expect, test } from 'vitest';
import { refuseOlder, versionOf } from './versions';

const [old, newer, own] = ['Pune', 'Agra', 'Surat'].map((city) => ({ city }));

// In the repeated save the version is outdated, but `next` equals what is stored, so it passes.
// Only the last row has an outdated version and differing content.
test.each([
  ['that the user has opened', versionOf(old), old, own, true],
  ['that is saved for a second time', versionOf(own), own, own, true],
  ['whose answer was lost, and which comes again', versionOf(old), own, { ...own }, true],
  ['without a version', {}, newer, own, true],
  ['that would undo a newer one', versionOf(old), newer, own, false],
])(
  'a record %s: taken %s',
  (_, { VERSION: version }: { VERSION?: string }, stored, next, isTaken) => {
    const save = () => refuseOlder('The profile', { version, stored, next });
    if (isTaken) expect(save).not.toThrow();
    else expect(save).toThrow('The profile has changed since you opened it here');
  },
);
