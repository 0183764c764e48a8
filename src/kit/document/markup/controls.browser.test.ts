/*
 * Checks that a lookup by id prefers the app's own element to an earlier one from a text or an
 * editor, which only `elementNamed` returns when there is no other.
 */
import { expect, it } from 'vitest';
import { cleanMarkup } from './cleanMarkup';
import { elementNamed, elementWithId } from './controls';

const inEditor = (text: string) => `<p contenteditable="true">${text}</p>`;

it.each([
  ['a message', cleanMarkup],
  ['an editor', inEditor],
])('the app finds its own part of the page, although %s before it has the same id', (_, show) => {
  document.body.innerHTML = show('<i id="part:1">text</i>');
  const [text] = document.getElementsByTagName('i');
  expect(text?.id).toBe('part:1');
  expect(elementWithId('part:1')).toBeNull();
  expect(elementNamed('part:1')).toBe(text);
  // The part comes after the text because `cleanMarkup` drops an id that the page already uses.
  const part = document.createElement('b');
  part.id = 'part:1';
  document.body.append(part);
  expect([elementWithId('part:1'), elementNamed('part:1')]).toEqual([part, part]);
});
