/*
 * Checks that a fixed encrypted text opens with its passphrase, and that a wrong passphrase, a
 * shortened text or an unsalted one gives undefined.
 */
import { expect, test } from 'vitest';
import { openPassphraseText } from './passphraseText';

const written = 'U2FsdGVkX18BAgMEBQYHCFwMjVp5wQket0VUV1a0ie2ZTuzIgqQb7sf2LZ4vY5ys';

test('what openssl wrote opens with its passphrase only', () => {
  expect(openPassphraseText(written, 'uuid-1')).toBe('[{"orderPaymentStatus":"PAID"}]');
  expect(openPassphraseText(written, 'uuid-2')).toBeUndefined();
  // Four Base64 characters hold three bytes, so the rest no longer fills whole AES blocks.
  expect(openPassphraseText(written.slice(0, -4), 'uuid-1')).toBeUndefined();
  expect(openPassphraseText('sample', 'uuid-1')).toBeUndefined();
});
