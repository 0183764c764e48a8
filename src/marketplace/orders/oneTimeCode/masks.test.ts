/*
 * Checks by examples which characters of an email address and a mobile number stay readable.
 */
import { expect, it } from 'vitest';
import { maskEmail, maskMobile } from './masks';

// For "aB3defg", the middle "B3de" becomes "B3XX", between "a" and "fg". Names of up to three
// characters stay whole.
it.each([
  ['abcdef@example.org', 'aXXXef@example.org'],
  ['aB3defg@example.org', 'aB3XXfg@example.org'],
  ['abcd@example.org', 'aXcd@example.org'],
  ['abc@example.org', 'abc@example.org'],
  ['a@example.org', 'a@example.org'],
  ['ab@cd@ef', 'ab@cd'],
  [undefined, ''],
])('of the address %s it shows %s', (address, shown) => {
  expect(maskEmail(address)).toBe(shown);
});

it('of a mobile number it shows the last four digits', () => {
  expect(maskMobile('9876543210')).toBe('XXXXXX3210');
  expect(maskMobile(undefined)).toBe('XXXXXX');
});
