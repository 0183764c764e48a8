import { expect, it } from 'vitest';
import { rejectedReason } from './rejectedReason';

it.each([
  ['Others', '  abc  ', undefined],
  ['Others', '', undefined],
  ['Others', '  no van ', 'no van'],
  ['Stock  Unavailable', 'abc', 'Stock  Unavailable'],
  ['', 'no van', undefined],
])('of the choice "%s" and the text "%s" it sends %s', (chosen, typed, reason) => {
  expect(rejectedReason(chosen, typed)).toBe(reason);
});
