/*
 * Checks how cards are spread over columns, moved and stored. Columns are written as texts in
 * screen order, which read and write turn into the reversed order of the real arrays and back, so
 * that a case can be read like a picture of the page.
 */
import { describe, expect, it, test } from 'vitest';
import type { ColumnCount } from '../storeTypes';
import {
  type Columns,
  cardAfter,
  type Direction,
  leastFilled,
  moveCard,
  percentagesOf,
  storedWidgets,
  withCard,
  withColumns,
} from './arrangement';

/** Reads columns in their order on the screen: "a b | c | d". */
const read = (text: string): Columns<string> =>
  text
    .split('|')
    .map((column) => column.split(' ').filter(Boolean))
    .toReversed() as Columns<string>;

/**
 * An empty right column leaves a space after the last bar, so expected texts that are compared
 * directly must end with one.
 */
const write = (columns: Columns<string>): string =>
  columns
    .toReversed()
    .map((cards) => cards.join(' '))
    .join(' | ');

it.each<[ColumnCount, string, string]>([
  [1, ' | a b | ', ' | a b x | '],
  [2, 'a | b | ', 'a x | b | '],
  [2, 'a b | c | ', 'a b | c x | '],
  [3, 'a | b | c', 'a x | b | c'],
  [3, 'a | | ', 'a | x | '],
])('a new card goes to the emptiest of %i columns (%s)', (count, before, after) => {
  // Hidden columns don't count: with two columns, "a b | c | " gives the card to c's column
  // although the right one is empty. Equal columns leave it to the leftmost.
  const columns = read(before);
  expect(write(withCard(columns, 'x', leastFilled(columns, count)))).toBe(after);
});

it.each<[ColumnCount, string]>([
  [1, ' | c d a b e f | '],
  [2, 'a b | c d e f | '],
  [3, 'a b | c d | e f'],
])('with %i columns no card is out of sight', (count, after) => {
  // With two columns the right cards follow the middle ones. With one, the middle cards come
  // first, then the left and then the right ones.
  expect(write(withColumns(read('a b | c d | e f'), count))).toBe(after);
});

describe('a card moves by one step', () => {
  const three = 'a b | c d e | f';
  it.each<[ColumnCount, string, string, Direction, string]>([
    [3, three, 'd', 'up', 'a b | d c e | f'],
    [3, three, 'd', 'down', 'a b | c e d | f'],
    [3, three, 'a', 'up', three],
    [3, three, 'e', 'down', three],
    [3, three, 'b', 'on', 'a | c b d e | f'],
    [3, three, 'e', 'on', 'a b | c d | f e'],
    [3, three, 'c', 'back', 'c a b | d e | f'],
    [3, three, 'a', 'back', 'b | c d e | a f'],
    [3, three, 'f', 'on', 'f a b | c d e | '],
    [2, 'a | b | ', 'a', 'back', ' | a b | '],
    [2, 'a | b | ', 'b', 'on', 'b a |  | '],
    [1, ' | a b c | ', 'b', 'back', ' | a b c | '],
  ])('%i columns, %s: %s %s', (count, before, card, direction, after) => {
    // A card keeps its index when it changes columns, as far as the new one reaches: e at index 2
    // lands at index 1 behind f. Reading and writing the expected text evens out its spaces.
    expect(write(moveCard(read(before), card, direction, count))).toBe(write(read(after)));
  });
});

it.each([
  ['a b c | d | ', 'b', 'c'],
  ['a b c | d | ', 'c', 'b'],
  ['a b c | d | ', 'd', 'a'],
  [' | d | ', 'd', undefined],
])('the user goes on near the removed card (%s: %s)', (columns, card, next) => {
  // The next card of the column is preferred, then the one before it, then a card of another
  // column. Without other cards there is none.
  expect(cardAfter(read(columns), card)).toBe(next);
});

it.each<[number[], string | number]>([
  [[237, 230, 244], '32,31,36'],
  [[240, 240, 240], '34,33,33'],
  [[100, 310, 310], '13,44,43'],
  [[237, 478], '32,68'],
  [[360, 360], '50,50'],
  [[715], 99],
  // The browser has rounded these down from 32, 31 and 37 per cent.
  [[230.390625, 223.1875, 266.390625], '32,31,37'],
])('columns of %j pixels out of 720 are stored as %s', (widths, stored) => {
  // For 237, 230 and 244 pixels, the first two give 32.92 and 31.94, cut to 32 and 31. Together
  // they take 64.86, cut to 64, so the widest gets 36.
  expect(percentagesOf(widths, 720)).toBe(stored);
});

test('the widgets are stored from the left, and those of a single column in the middle', () => {
  const entries = (...ids: string[]) =>
    ids.map((WIDGET_ID, index) => ({
      WIDGET_ID,
      POSITION: index + 1,
      BLOCK_POSITION: '',
      CLOSED_IND: 'N',
    }));
  expect(storedWidgets(read('a b | c | d'), 3)).toEqual({
    LEFT: entries('a', 'b'),
    CENTER: entries('c'),
    RIGHT: entries('d'),
  });
  // With two columns the second is the middle array, but it is stored under RIGHT and CENTER stays
  // empty.
  expect(storedWidgets(read('a | b c | '), 2)).toEqual({
    LEFT: entries('a'),
    CENTER: [],
    RIGHT: entries('b', 'c'),
  });
  expect(storedWidgets(read(' | a b | '), 1)).toEqual({
    LEFT: [],
    CENTER: entries('a', 'b'),
    RIGHT: [],
  });
});
