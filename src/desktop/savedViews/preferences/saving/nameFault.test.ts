/*
 * Tries names against the rules for a new view. A row with two faults shows which one is reported
 * first.
 */
import { expect, it } from 'vitest';
import { isAmong, nameFault } from './nameFault';

// Outer spaces count towards the length: 34 letters and two spaces make 36, one too many.
it.each([
  ['  My view  ', undefined],
  ['aZ09 -/._@:%[]#$^*+,?`', undefined],
  ['x'.repeat(35), undefined],
  ['   ', 'LBL_VIEW_NAME_EMPTY'],
  ['a~b', 'ERR_INVALID_CHAR'],
  ['a\\b', 'ERR_INVALID_CHAR'],
  ['Zürich', 'ERR_INVALID_CHAR'],
  [`${'x'.repeat(35)}&`, 'ERR_INVALID_CHAR'],
  ['x'.repeat(36), 'LBL_VIEW_NAME_MAXLENGTH'],
  [`${'x'.repeat(34)}  `, 'LBL_VIEW_NAME_MAXLENGTH'],
  [' OVERDUE ', 'ERR_VIEW_NM_NT_UNIQUE'],
])('the name "%s" has the fault %s', (typed, fault) => {
  expect(nameFault(typed, (name) => isAmong(['All', 'Overdue'], name))).toBe(fault);
});
