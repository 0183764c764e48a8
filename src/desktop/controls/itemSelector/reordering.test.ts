/*
 * Checks each way of reordering on a list of twelve letters by carrying out its steps one after
 * another, then compares the new order and the letters at the indexes that should be selected.
 */
import { expect, test } from 'vitest';
import { down, toBottom, toTop, up } from './reordering';

const moves = { toTop, toBottom, up, down };

test.each<[keyof typeof moves, string, string, string]>([
  // Indexes have to be compared as numbers: C is at 2, K at 10.
  ['toTop', 'KC', 'CKABDEFGHIJL', 'CK'],
  ['toBottom', 'KC', 'ABDEFGHIJLCK', 'CK'],
  ['toTop', '', 'ABCDEFGHIJKL', ''],
  ['up', 'CE', 'ACBEDFGHIJKL', 'CE'],
  ['up', 'AC', 'ACBDEFGHIJKL', 'C'],
  ['up', 'AB', 'BACDEFGHIJKL', 'B'],
  ['down', 'CE', 'ABDCFEGHIJKL', 'CE'],
  ['down', 'KL', 'ABCDEFGHIJLK', 'K'],
  ['down', '', 'ABCDEFGHIJKL', ''],
])('%s of %s', (move, selected, order, selectedAfterwards) => {
  const letters = [...'ABCDEFGHIJKL'];
  const indexes = [...selected].map((letter) => letters.indexOf(letter));
  const result = moves[move](indexes, letters.length);
  // Each step counts on the ones before it: for K and C to the top, K goes from 10 to 0, which
  // shifts C from 2 to 3, so C's step starts at 3.
  for (const { from, to } of result.steps) letters.splice(to, 0, ...letters.splice(from, 1));
  expect(letters.join('')).toBe(order);
  const names = result.selected.map((index) => letters[index]).sort();
  expect(names.join('')).toBe(selectedAfterwards);
});
