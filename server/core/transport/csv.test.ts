/*
 * Checks which cells `csvFile` marks with an apostrophe as text, which it puts in quotes, and
 * which it leaves alone.
 */
import { expect, test } from 'vitest';
import { csvFile } from './csv';

test.each([
  ['=1+1', "'=1+1"],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['-2+3', "'-2+3"],
  ['+cmd|A0', "'+cmd|A0"],
  [' \t=A1', `"' \t=A1"`],
  ['\u0000\ufeff=A1', "'\u0000\ufeff=A1"],
  ['＝A1', "'＝A1"],
  ['=HYPERLINK("http://a.test","b")', `"'=HYPERLINK(""http://a.test"",""b"")"`],
  ['a;=A1', '"a;=A1"'],
  ['a\r\n=A1', '"a\r\n=A1"'],
])('%j is text in a spreadsheet', (cell, written) => {
  expect(csvFile([[cell, 'b']])).toBe(`\ufeff${written},b\r\n`);
});

test('numbers, dates and marks for missing values stay as they are', () => {
  const row = ['-12.50', '+7', '-5%', '--', '05/03/2026', 'CN-1', 'a=b', ''];
  // "-1,234.5" is quoted for its comma but gets no apostrophe, because a signed number is no
  // formula.
  expect(csvFile([row, ['-1,234.5']])).toBe(`\ufeff${row.join(',')}\r\n"-1,234.5"\r\n`);
});
