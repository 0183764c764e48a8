/*
 * Checks the passphrase cipher against a text locked by openssl and against its own output,
 * including failures with a wrong passphrase or an empty text.
 */
import { expect, it } from 'vitest';
import { lock, unlock } from './passphraseCipher';

it('opens what openssl has locked, with its passphrase only', () => {
  const stored = 'U2FsdGVkX18BAgMEBQYHCFwMjVp5wQket0VUV1a0ie2ZTuzIgqQb7sf2LZ4vY5ys';
  expect(unlock(stored, 'uuid-1')).toBe('[{"orderPaymentStatus":"PAID"}]');
  expect(() => unlock(stored, 'uuid-2')).toThrow();
  expect(() => unlock('', 'uuid-1')).toThrow();
});

it('locks any text, each time in another way', () => {
  // Covers characters of several bytes and a long text.
  const text = `[{"name": "Zoë ₹"}]${'x'.repeat(200_000)}`;
  expect(unlock(lock(text, 'uuid-1'), 'uuid-1')).toBe(text);
  expect(lock('same', 'uuid-1')).not.toBe(lock('same', 'uuid-1'));
});
