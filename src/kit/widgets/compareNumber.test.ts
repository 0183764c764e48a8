/*
 * Checks that a value on a limit is inside, and that an unset limit, read as NaN, refuses nothing.
 */
import { expect, it } from 'vitest';
import { compareNumber } from './compareNumber';

it.each([
  [10.5, 10.25, 0, false],
  [1, 10, 1.5, false],
  [-0.5, 0, -1, true],
  ['10', '10', '10', true],
  ['7', '', undefined, true],
])('%j with the limits %j and %j: %s', (value, maximum, minimum, isInside) => {
  expect(compareNumber(value, maximum, minimum)).toBe(isInside);
});
