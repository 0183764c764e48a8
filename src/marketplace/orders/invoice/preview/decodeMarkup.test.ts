/*
 * Covers the three outcomes of decoding: UTF-8 text, one character for each byte, and the empty
 * text.
 */
import { expect, it } from 'vitest';
import { decodeMarkup } from './decodeMarkup';

// In the second row, E9 before a space is invalid UTF-8, so the strict decoder throws.
it.each([
  ['UTF-8', Buffer.from('<b>₹ 10 é</b>'), '<b>₹ 10 é</b>'],
  ['other bytes', Buffer.from('<b>caf\xe9 \x80</b>', 'latin1'), '<b>caf\xe9 \x80</b>'],
])('reads %s', (_, bytes, markup) => {
  expect(decodeMarkup(bytes.toString('base64'))).toBe(markup);
});

it.each([undefined, '', '<b>'])('finds nothing in %j', (value) => {
  expect(decodeMarkup(value)).toBe('');
});
