/*
 * Checks when a text is cut to two lines, and how much of it stays.
 */
import { expect, test } from 'vitest';
import { fitTwoLines } from './fitText';

// Row two has room 100 and count 16, so 13 letters and three dots.
test.each([
  [16, 60, 6, 'abcdefghijklmnop'],
  [17, 60, 6, 'abcdefghijklm...'],
  [17, 60, 6.9, 'abcdefghijklm...'],
  [17, 18, 6, '...'],
  [17, 0, 6, '...'],
])('of %i characters in lines of %i pixels, each %f wide, "%s" is shown', (...given) => {
  const [length, lineWidth, charWidth, shown] = given;
  expect(fitTwoLines('abcdefghijklmnopq'.slice(0, length), lineWidth, charWidth)).toBe(shown);
});
