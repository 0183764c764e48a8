/*
 * Checks rounding and the lower limit of shares: 57 of 200 is 28.5 and becomes 29, while 5 of 0 is
 * infinite and becomes 20.
 */
import { expect, it } from 'vitest';
import { calculate } from './shares';

it.each([
  [100, 50, 50],
  ['200', '57', 29],
  [100, 10, 20],
  ['many', 50, 20],
  [100, undefined, 20],
  [0, 5, 20],
])('of a total of %s, %s counts as %s per cent', (total, value, share) => {
  expect(calculate(total, value)).toBe(share);
});
