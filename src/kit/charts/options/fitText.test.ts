/*
 * Checks how fitText breaks and cuts texts, with a measure that counts letters, so the width of
 * ten includes the ellipsis.
 */
import { expect, it } from 'vitest';
import { fitText } from './fitText';

it.each([
  ['Goa', 1, 'Goa'],
  ['Office furniture and more', 3, 'Office\nfurniture\nand more'],
  ['Office furniture and more', 2, 'Office\nfurniture…'],
  ['Thiruvananthapuram', 2, 'Thiruvana…'],
  ['कखगघचछजझटिठडढ', 1, 'कखगघचछजझ…'],
  ['', 2, ''],
])('fits %o into %d lines of ten letters', (text, lines, expected) => {
  expect(fitText(text, 10, lines, ({ length }) => length)).toBe(expected);
});
