/*
 * Checks the encoding and the decoding of address texts with one table, whose written form serves
 * as the result of the first and the input of the second.
 */
import { expect, it } from 'vitest';
import { addressText, readable } from './addressTexts';

// A lone `%FF` is no complete character, so its percent sign is encoded, too, and it reads back
// unchanged.
it.each([
  ['Payment%20received', 'Payment%20received', 'Payment received'],
  ['Payment received', 'Payment%20received', 'Payment received'],
  ['Paid & booked=1#2', 'Paid%20%26%20booked%3D1%232', 'Paid & booked=1#2'],
  ['5% charged', '5%25%20charged', '5% charged'],
  ['100%', '100%25', '100%'],
  ['%E2%82%B9', '%E2%82%B9', '₹'],
  ['%FF', '%25FF', '%FF'],
  [undefined, '', ''],
])('writes %s as %s, which reads %s', (text, written, read) => {
  expect(addressText(text)).toBe(written);
  expect(readable(written)).toBe(read);
});
