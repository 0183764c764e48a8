/*
 * Checks how stored values become the texts of options, and the order in which such texts are
 * stored.
 */
import { expect, test } from 'vitest';
import { chosenTexts, inStoredOrder } from './chosenTexts';
import { optionsOfLists } from './optionList';

/**
 * "Green" is the key of Grass and the label of GN, so it shows that a text wins over a key.
 */
const colours = optionsOfLists(['RD', 'GN', 'Green'], ['Red, dark', 'Green', 'Grass']);

test.each([
  [['Red, dark'], ['Red, dark']],
  ['Red, dark', ['Red, dark']],
  ['RD,Grass', ['Red, dark', 'Grass']],
  [
    ['GN', 'Green', 'Blue'],
    ['Green', 'Blue'],
  ],
  [['', ' '], []],
  [undefined, []],
])('the stored %j has the texts %j', (stored, texts) => {
  expect(chosenTexts(colours, stored)).toEqual(texts);
});

test('whole numbers come first among the chosen texts', () => {
  const chosen = ['Ten', '20', '3', '007', '__proto__', 'One'];
  expect(inStoredOrder(chosen)).toEqual(['3', '20', 'Ten', '007', '__proto__', 'One']);
});
