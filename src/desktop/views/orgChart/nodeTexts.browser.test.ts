/*
 * Checks the markup of node texts in a real browser, where a text is cut by its measured width,
 * and the order of legend entries. The expected lengths depend on how many characters each kind of
 * text gives up.
 */
import { expect, onTestFinished, test } from 'vitest';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { setContent } from '../../toolkit/base/setContent';
import { getText, getTextForNodeHeader, sortLegend } from './nodeTexts';

const name = `Stores of "Ravi" & sons, Nagpur and Pune`;

test('a text that is too wide is cut, and its tip has all of it, also in a node', async () => {
  await loadCleaner();
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => place.remove());
  const cut = (markup: string) => {
    setContent(place, markup);
    return place.querySelector('span') as HTMLElement;
  };
  const [node, header] = [cut(getText(name, 150)), cut(getTextForNodeHeader(name, 150))];
  expect(node.title).toBe(name);
  // Without its two dots this is the cut text less 9 characters. The header gives up only 6, so
  // with its own dots it is 3 + 2 = 5 longer.
  const start = (node.textContent ?? '').replace(/\.\.$/, '');
  expect(name.startsWith(start)).toBe(true);
  expect(header.textContent).toHaveLength(start.length + 5);
});

test.each([
  ['NULL', ''],
  [null, ''],
  ['Null', 'Null'],
  ['A &amp; <b>', 'A &amp; &lt;b&gt;'],
])('the value %j has the markup %j', (value, expected) => {
  expect(getText(value, 200)).toBe(expected);
});

test('a legend has its own order', () => {
  expect(sortLegend(['GREEN', 'ORANGE'])).toEqual(['ORANGE', 'GREEN']);
  // A text is searched for parts, so LEG_SUSPENDED also yields LEG_SUSPEND. An array needs the
  // whole entry.
  expect(sortLegend('BLUE, LEG_SUSPENDED, GREEN')).toEqual(['GREEN', 'BLUE', 'LEG_SUSPEND']);
});
