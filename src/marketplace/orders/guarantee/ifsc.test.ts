/*
 * Checks `isIfsc` with codes in either case, and with wrong characters, wrong lengths and no value
 * at all.
 */
import { expect, it } from 'vitest';
import { isIfsc } from './ifsc';

it.each([
  ['pqrs0123456', true],
  ['PQRS0ABC12Z', true],
  ['PQRS1123456', false],
  ['PQRS012345', false],
  ['PQRS01234567', false],
  ['PQRS0-23456', false],
  ['PQRS0 23456', false],
  ['', false],
  [undefined, false],
])('%j is the code of a branch: %s', (value, isValid) => {
  expect(isIfsc(value)).toBe(isValid);
});
