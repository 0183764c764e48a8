import { expect, test } from 'vitest';
import { outcomeOf, outcomeOfFailure } from './outcome';

test.each([
  [{ code: 'Success' }, 'done'],
  [{ code: 'FAIL' }, 'refused'],
  [{ code: 'DUPLICATE_INCIDENT' }, 'refused'],
  [{ reason: 'Closed today' }, 'refused'],
  [{}, 'unknown'],
  [{ code: '', reason: null }, 'unknown'],
])('an answer that says %j means: %s', (verdict, outcome) => {
  expect(outcomeOf(verdict)).toBe(outcome);
});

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
