/*
 * Checks how the text of an address becomes pairs and back, and which pairs `AddressHistory`
 * carries from one address to the next.
 */
import { expect, it } from 'vitest';
import { AddressHistory, readPairs, saySame, writePairs } from './addressPairs';

// Only the part between the first two "=" counts, so "a=b=c" gives "b". In "&&=x" all three pieces
// have the empty key, and the last one wins.
it.each([
  ['', {}],
  ['WORKSPACE_ID=INC_WS&tabId=2', { WORKSPACE_ID: 'INC_WS', tabId: '2' }],
  ['a=b=c&reload', { a: 'b', reload: undefined }],
  ['&&=x', { '': 'x' }],
])('reads %j', (text, pairs) => {
  expect({ ...readPairs(text) }).toEqual(pairs);
});

it('keeps every pair until an empty address, and nobody changes what it keeps', () => {
  const history = new AddressHistory();
  history.take('WORKSPACE_ID=INC_WS&tabId=2');
  history.take('WORKSPACE_ID=INC_WS&incdId=5&__proto__=x');
  const { latest } = history;
  // `__proto__` stays an ordinary key because the pairs have no prototype.
  expect(Object.entries(latest).flat().join()).toBe(
    'WORKSPACE_ID,INC_WS,tabId,2,incdId,5,__proto__,x',
  );
  latest.tabId = '3';
  // The changed `latest` has no effect here, so `tabId` is still 2. The empty `incdId` replaces 5
  // and is then left out of the text.
  const merged = history.mergedWith({ incdId: '', LAYOUT_ID: 'L' });
  expect(writePairs(merged)).toBe('WORKSPACE_ID=INC_WS&tabId=2&__proto__=x&LAYOUT_ID=L');
  history.take('');
  expect(writePairs(history.mergedWith())).toBe('');
});

it('forgets what only the last address wanted to see', () => {
  const history = new AddressHistory();
  history.take('WORKSPACE_ID=INC_WS&incdId=5&tabId=2');
  expect(writePairs(history.mergedWith({ LAYOUT_ID: 'L' }))).toContain('incdId=5');
  // `incdId` is dropped at each new address, while `tabId` keeps its last value.
  history.take('WORKSPACE_ID=INC_WS');
  expect(writePairs(history.mergedWith())).toBe('WORKSPACE_ID=INC_WS&tabId=2');
});

// Order, `reload` and pairs without a value make no difference.
it.each([
  ['a=1&b=2', 'b=2&a=1&reload', true],
  ['a=1&b=', 'a=1', true],
  ['a=1', 'a=2', false],
  ['a=1', 'a=1&b=2', false],
])('%j and %j say the same: %s', (one, other, isSame) => {
  expect(saySame(readPairs(one), readPairs(other))).toBe(isSame);
});
