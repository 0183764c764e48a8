/*
 * Runs the drop rules for lists over five letters, going through the check for a useless drop,
 * then the removal of the dragged letters, then the insertion.
 */
import { expect, test } from 'vitest';
import { dropStatus, type EntryPlace, insertPosition, movesAny } from './dropPlaces';

/** Drags entries of the list A to E, and returns the new order. */
function drop(dragged: string, place: EntryPlace): string {
  const letters = [...'ABCDE'];
  const places = [...dragged].map((letter) => letters.indexOf(letter));
  if (!movesAny(place, places)) return 'refused';
  const rest = letters.filter((letter) => !dragged.includes(letter));
  // The position counts in the shortened list. For AC below B the gap is 2, and A stood before it,
  // so both go in at 1 of BDE, which gives BACDE.
  rest.splice(insertPosition(place, places), 0, ...dragged);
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
  // Nothing would change.
  ['B', below('B'), 'refused'],
  ['B', below('A'), 'refused'],
  ['B', above('C'), 'refused'],
])('%s dropped at %o gives %s', (dragged, place, expected) => {
  expect(drop(dragged, place)).toBe(expected);
});

test('the status tells what lies around the place', () => {
  // With a count of 5, the upper edge of A and the lower edge of E have an entry at one side only.
  expect(
    [above('A'), above('B'), below('D'), below('E')].map((place) => dropStatus(place, 5)),
  ).toEqual([
    'x-tree-drop-ok-above',
    'x-tree-drop-ok-between',
    'x-tree-drop-ok-between',
    'x-tree-drop-ok-below',
  ]);
});
