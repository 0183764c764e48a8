import { afterEach, beforeEach, expect, test } from 'vitest';
import { stringnumber } from './stringNumber';

const numbers = stringnumber.getInstance();
const text = 'ABCDEFGHIJ';

beforeEach(() => {
  document.body.innerHTML = `<style>.seven { font-size: 0; letter-spacing: 7px }</style>
    <p class="seven" style="display: none"></p>`;
});
afterEach(() => document.body.replaceChildren());

test('a text is measured as its style class draws it, and leaves nothing on the page', () => {
  const page = document.body.innerHTML;
  expect(numbers.getNeededWidthNoEl(text, { css: 'seven' })).toBeCloseTo(70);
  expect(numbers.getNeededWidthNoEl('<b>A</b> B', { css: 'seven' })).toBeCloseTo(70);
  expect(numbers.getNeededWidthNoEl(text)).toBeGreaterThan(70);
  expect(document.body.innerHTML).toBe(page);
});

test.each([
  [text, 50, 'ABCD...', 'ABCD...'],
  [text, 100, 'ABCDEF...', text],
  ['AB', 5, '...', '...'],
  ['', 5, '...', ''],
])('%j in %s pixels', (given, width, shortened, fitted) => {
  const element = document.querySelector('p') as Element;
  expect(numbers.getStringForWidth(given, width, { css: 'seven' })).toBe(shortened);
  expect(numbers.getStringForWidthEl(given, width, element)).toBe(fitted);
});
