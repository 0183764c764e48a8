/*
 * Checks in three tables how answers and failed requests are sorted into done, refused and
 * unknown. The border cases matter most: an outcome counts as unknown where the server may have
 * acted without saying so.
 */
import { expect, test } from 'vitest';
import { outcomeOf, outcomeOfFailure, outcomeOfRecord } from './outcome';

test.each([
  [{ code: 'Success' }, 'done'],
  [{ code: true }, 'done'],
  [{ code: 'FAIL' }, 'refused'],
  [{ code: false }, 'refused'],
  [{ code: 'DUPLICATE_INCIDENT' }, 'refused'],
  [{ reason: 'Closed today' }, 'refused'],
  [{}, 'unknown'],
  [{ code: '', reason: null }, 'unknown'],
])('an answer that says %j means: %s', (verdict, outcome) => {
  expect(outcomeOf(verdict)).toBe(outcome);
});

// `reportId` alone is enough for success, since a missing code falls back to "SUCCESS". Lists and
// plain texts are no records, so even "done" in them says nothing.
test.each([
  [{ reportId: '5' }, 'done'],
  [{ REPLY_TYPE: 'INFO', success: 'true' }, 'done'],
  [{ REPLY_TYPE: 'failure' }, 'refused'],
  [{ success: false }, 'refused'],
  [{ responseCode: 'denied' }, 'refused'],
  [{}, 'unknown'],
  [null, 'unknown'],
  [['done'], 'unknown'],
  ['done', 'unknown'],
])('an answer whose success may lack a code, such as %j, means: %s', (answer, outcome) => {
  expect(outcomeOfRecord(answer)).toBe(outcome);
});

// Status 0 alone decides nothing: with `readyState` 0 nothing was sent, with 4 the answer was
// lost.
test.each([
  ['was never sent', 0, 0, 'refused'],
  ['got no answer', 4, 0, 'unknown'],
  ['got half an answer', 4, 200, 'unknown'],
  ['was wrong itself', 4, 403, 'refused'],
  ['broke the server', 4, 500, 'unknown'],
  ['was lost behind a gateway', 4, 504, 'unknown'],
])('the outcome of a request that %s', (_, readyState, status, outcome) => {
  expect(outcomeOfFailure({ readyState, status })).toBe(outcome);
});
