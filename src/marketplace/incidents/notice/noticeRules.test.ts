/*
 * Checks the two rules that can stop a notice: the state of the incident and a mild record.
 */
import { expect, it } from 'vitest';
import { isMild, isTooEarly } from './noticeRules';

it.each([
  ['pending', true],
  ['In-Progress', true],
  ['EscalatedToZav', false],
  [undefined, false],
])('in the state %s it is too early for a notice: %s', (STATUS_FIND_COLOR, expected) => {
  expect(isTooEarly({ STATUS_FIND_COLOR })).toBe(expected);
});

// An empty role is neither party, so even a MILD record gives false.
it.each([
  ['BUYER', 'MILD', true],
  ['SELLER', 'MILD', true],
  ['SELLER', 'SERIOUS', false],
  ['', 'MILD', false],
])('"%s" with a %s record gets no notice: %s', (accused, SEVERITY_TYPE, expected) => {
  expect(isMild(accused, { DEVIATION_COUNT: { SEVERITY_TYPE } })).toBe(expected);
});
