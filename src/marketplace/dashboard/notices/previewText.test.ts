/*
 * Checks that a preview ends with a whole word, with ten characters as the limit.
 */
import { expect, it } from 'vitest';
import { previewText } from './previewText';

// `one two 90` has exactly ten characters, so nothing is added. In `one two 9 four five` the tenth
// is the blank before `four`, which is therefore kept whole.
it.each([
  ['one two', 'one two'],
  ['one two three four', 'one two three'],
  ['one two 90 four', 'one two 90'],
  ['one two 9 four five', 'one two 9 four'],
  [' \n one\r\n two three four ', 'one two three'],
  [' \n ', ''],
])('%j is cut behind the word at its tenth character', (text, preview) => {
  expect(previewText(text, 10)).toBe(preview);
});
