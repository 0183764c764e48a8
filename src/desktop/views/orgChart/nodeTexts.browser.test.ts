import { expect, test } from 'vitest';
import { getText, getTextForNodeHeader, sortLegend } from './nodeTexts';

const name = `Stores of "Ravi" & sons, Nagpur and Pune`;

test('a text that is too wide is cut, and its tip has all of it', () => {
  const place = document.createElement('div');
  const cut = (markup: string) => {
    place.innerHTML = markup;
    return place.firstElementChild as HTMLElement;
  };
  const [node, header] = [cut(getText(name, 150)), cut(getTextForNodeHeader(name, 150))];
  expect(node.dataset.originalTitle).toBe(name);
  const start = (node.textContent ?? '').replace(/\.\.$/, '');
  expect(name.startsWith(start)).toBe(true);
  expect(header.textContent).toHaveLength(start.length + 5);
});

test.each([
  ['NULL', ''],
  [null, ''],
  ['A <b>', 'A &lt;b&gt;'],
])('the value %j has the markup %j', (value, expected) => {
  expect(getText(value, 200)).toBe(expected);
});

test('a legend has its own order', () => {
  expect(sortLegend(['GREEN', 'ORANGE'])).toEqual(['ORANGE', 'GREEN']);
  expect(sortLegend('BLUE, LEG_SUSPENDED, GREEN')).toEqual(['GREEN', 'BLUE', 'LEG_SUSPEND']);
});
