/*
 * Offers one record to a list that holds one, and checks whether it counts as already present.
 */
import { expect, test } from 'vitest';
import { appendMissing } from './appendMissing';
import { idsOf, recordsOf } from './fixtures';

// '07' and 7 both read as 7 and differ in type, so they are equal.
test.each([
  { held: 7, given: '7', equal: true },
  { held: '07', given: 7, equal: true },
  { held: '07', given: '7', equal: false },
  { held: 'A', given: 'A', equal: true },
  { held: 0, given: 0, equal: false },
  { held: '', given: '', equal: false },
])('$held and $given: equal $equal', ({ held, given, equal }) => {
  const list = recordsOf(held);
  appendMissing(list, recordsOf(given), 'ID');
  expect(idsOf(list)).toEqual(equal ? [held] : [held, given]);
});
