/*
 * Checks the answers to moves and the index for a new column on short lists written as strings, in
 * which each letter is a column. One table gives the placement of some letters, and the others
 * have no rule of their own.
 */
import { expect, test } from 'vitest';
import { indexForNew, moveDown, moveUp } from './groupingMoves';

const rules: Record<string, string> = {
  F: 'FIRST',
  L: 'LAST',
  a: 'AFTER_B',
  b: 'BEFORE_B',
};
const placementOf = (column: string) => rules[column] ?? '';

test.each([
  ['BC', 'B', 'refused'],
  ['BC', 'C', 'allowed'],
  ['FB', 'B', 'refused'],
  ['BLC', 'L', 'toBottom'],
  ['Ba', 'a', 'refused'],
  ['Ca', 'a', 'allowed'],
  ['FL', 'L', 'refused'],
])('among %s, %s moving up is %s', (columns, column, answer) => {
  expect(moveUp([...columns], column, placementOf)).toBe(answer);
});

test.each([
  ['BC', 'C', 'refused'],
  ['BC', 'B', 'allowed'],
  ['BL', 'B', 'refused'],
  ['CFB', 'F', 'toTop'],
  ['bB', 'b', 'refused'],
  ['bC', 'b', 'allowed'],
])('among %s, %s moving down is %s', (columns, column, answer) => {
  expect(moveDown([...columns], column, placementOf)).toBe(answer);
});

test.each([
  ['', 'F', 'F'],
  ['BC', 'D', 'BCD'],
  ['BL', 'D', 'BDL'],
  ['BC', 'F', 'FBC'],
  ['BC', 'L', 'BCL'],
  ['BC', 'a', 'BaC'],
  ['CB', 'b', 'CbB'],
  ['CL', 'a', 'CaL'],
])('%s with %s becomes %s', (columns, column, expected) => {
  // The index is used in a real splice, so a row shows the whole new order. D joins BL at index 1,
  // above L, which gives BDL.
  const result = [...columns];
  result.splice(indexForNew(result, column, placementOf), 0, column);
  expect(result.join('')).toBe(expected);
});
