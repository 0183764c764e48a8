/*
 * Checks where dragged entries land in a list of five letters, and which class a position gets.
 * The helper takes the dragged letters out before it inserts them, because the computed index
 * counts only the entries that stay.
 */
import { expect, test } from 'vitest';
import { type DropPosition, dropStatus, insertPosition, movesAny } from './dropPositions';

/** Drags entries of the list A to E, and returns the new order. */
function drop(dragged: string, position: DropPosition): string {
  const letters = [...'ABCDE'];
  const indexes = [...dragged].map((letter) => letters.indexOf(letter));
  if (!movesAny(position, indexes)) return 'refused';
  const rest = letters.filter((letter) => !dragged.includes(letter));
  // A and C dropped below B: the gap is 2, and A lies before it, so the index is 1 within BDE,
  // which gives BACDE.
  rest.splice(insertPosition(position, indexes), 0, ...dragged);
  return rest.join('');
}

const above = (letter: string) => ({ entry: 'ABCDE'.indexOf(letter), isBelow: false });
const below = (letter: string) => ({ entry: 'ABCDE'.indexOf(letter), isBelow: true });

test.each([
  ['AC', below('B'), 'BACDE'],
  ['AB', below('C'), 'CABDE'],
  ['DE', above('A'), 'DEABC'],
  ['AC', above('C'), 'BACDE'],
  ['B', below('E'), 'ACDEB'],
  // The order would stay the same.
  ['B', below('B'), 'refused'],
  ['B', below('A'), 'refused'],
  ['B', above('C'), 'refused'],
])('%s dropped at %o gives %s', (dragged, position, expected) => {
  expect(drop(dragged, position)).toBe(expected);
});

test('the status depends on the entries around the position', () => {
  expect(
    [above('A'), above('B'), below('D'), below('E')].map((position) => dropStatus(position, 5)),
  ).toEqual([
    'x-tree-drop-ok-above',
    'x-tree-drop-ok-between',
    'x-tree-drop-ok-between',
    'x-tree-drop-ok-below',
  ]);
});
