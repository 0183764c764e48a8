/*
 * Judges colours of three, five and six digits, an empty value and a word, where a failure shows
 * the built-in message.
 */
import { expect, test } from 'vitest';
import { judgeColour } from './colours';

test.each([
  ['#1A7F4B', true],
  ['abc', true],
  ['', true],
  ['#1A7F4', 'Enter a colour such as #1A7F4B.'],
  ['teal', 'Enter a colour such as #1A7F4B.'],
])('the colour %j is judged %j, also without a text from the server', (value, result) => {
  const verdict = judgeColour(value, { elemLabel: 'Colour' });
  expect(verdict.isValid || verdict.message).toBe(result);
});
