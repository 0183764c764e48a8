/*
 * Checks the amount field that formats its text at every key. Most cases write text and caret as
 * one marked string, which is taken apart for the call and put together again, so one comparison
 * covers both. Some cases type key by key from an empty field, others start from the text that a
 * single edit leaves behind.
 */
import { expect, test } from 'vitest';
import { prefer, preferAmounts, useUsualFormats } from '#test/forms/userFormats';
import { readAmount, typingStyle } from './plainAmount';
import { formatWhileTyping, insertedAmount } from './typedAmount';

useUsualFormats();

/** "|" marks the caret. */
function formatted(marked: string, decimals = 2, earlierCaret?: number): string {
  const typed = { text: marked.replace('|', ''), caret: marked.indexOf('|') };
  const { text, caret } = formatWhileTyping(typed, decimals, earlierCaret);
  return `${text.slice(0, caret)}|${text.slice(caret)}`;
}

/**
 * Each key goes in at the caret that the previous key left, so a misplaced caret would spoil the
 * keys after it.
 */
const afterKeys = (keys: string, decimals: number) =>
  [...keys].reduce((marked, key) => formatted(marked.replace('|', `${key}|`), decimals), '|');

// A lone "0" clears the field, so the "." after it has to bring the zero back: "0.5" passes
// through "0.|00".
test.each([
  ['us', '1234567', 2, '1,234,567|.00'],
  ['indian', '1234567', 2, '12,34,567|.00'],
  ['european', '234', 2, '234|,00'],
  ['european', '1234,5', 2, '1.234,5|0'],
  ['spaced', '12345,678', 3, '12 345,678|'],
  ['us', '12.345', 2, '12.34|'],
  ['us', '1234', 0, '1,234|'],
  ['us', '0', 2, '|'],
  ['us', '.', 0, '|'],
  ['us', '0.5', 2, '0.5|0'],
  ['european', ',57', 2, '0,57|'],
  ['us', '-5', 2, '5|.00'],
  ['us', '1a2', 2, '12|.00'],
] as const)(
  'in the format %s the keys %s with %i decimals give %s',
  (format, keys, decimals, result) => {
    preferAmounts(format);
    expect(afterKeys(keys, decimals)).toBe(result);
  },
);

test('the model gets the plain amount of the formatted text', () => {
  preferAmounts('european');
  expect(readAmount(afterKeys('234', 2).replace('|', ''))).toBe('234.00');
});

test('the code of the paired format groups in pairs', () => {
  prefer({ getAmountFormat: () => '###,###,###,###,###.###' });
  expect(afterKeys('1234567', 2)).toBe('12,34,567|.00');
  preferAmounts('european');
  expect(readAmount(afterKeys('1234567', 2).replace('|', ''))).toBe('1234567.00');
});

// In "1.|,234.00" the sign just typed is the earlier of two. The later one stays, and the caret
// moves behind it.
test.each([
  ['#,###.##', '1234567|', '1,234,567|.00'],
  ['##,##,###.##', '1234567|', '12,34,567|.00'],
  ['#,###.##', '0|', '|'],
  ['#,###.##', '1.|,234.00', '1,234.|00'],
  ['#,###.##', '1,234.0.|0', '12,340.|0'],
  ['#,###.##', '123|45', '12,3|45'],
  ['#,###.##', '1.239|', '1.23|'],
])('with pairs in all other formats, %s makes %s to %s', (format, marked, result) => {
  prefer({ getAmountFormat: () => format });
  const typed = { text: marked.replace('|', ''), caret: marked.indexOf('|') };
  const { text, caret } = formatWhileTyping(typed, 2, undefined, typingStyle(true));
  expect(`${text.slice(0, caret)}|${text.slice(caret)}`).toBe(result);
});

// In the European format "12.5" has a "." that separates no group, so it enters as the decimal
// sign. In the US format "12,5" has a misplaced group and is refused.
test.each([
  ['spaced', '.', ','],
  ['european', ',', ','],
  ['european', '12.5', '12,5'],
  ['european', '€ 1.234,5', '1234,5'],
  ['us', 'Rs 1,234.5', '1234.5'],
  ['us', '12,5', undefined],
] as const)('in the format %s the inserted text %j enters as %j', (format, inserted, text) => {
  preferAmounts(format);
  expect(insertedAmount(inserted)).toBe(text);
});

// The number is the caret before the key. Both separator cases leave the same text and caret, and
// only an unmoved caret, as with the delete key, steps over the separator. Without its decimal
// sign, "12.00" becomes 1,200.
test.each([
  ['a digit in the middle', '1,29|34.00', 3, '12,9|34.00'],
  ['a leading zero', '0|12.00', 0, '|12.00'],
  ['backspace that ends a group', '1,23|.00', 5, '123|.00'],
  ['backspace on a separator', '1|234.00', 2, '1|,234.00'],
  ['delete on a separator', '1|234.00', 1, '1,|234.00'],
  ['backspace on the decimal sign', '12|00', 3, '1,2|00'],
  ['backspace on the last whole digit', '|.50', 1, '|'],
  ['a second sign at the end', '12.34.|', 5, '12.|34'],
  ['pasting', 'Rs 0012345.678|', 0, '12,345.67|'],
])('%s', (_, typed, earlierCaret, result) => {
  expect(formatted(typed, 2, earlierCaret)).toBe(result);
});
