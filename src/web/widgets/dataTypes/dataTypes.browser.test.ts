/*
 * Checks how typed table cells are formatted in place and how date values become the two texts,
 * day and time, that requests carry. The first test formats one table twice and compares the
 * texts; the second passes Date objects and typed texts to both converters.
 */
import { expect, it } from 'vitest';
import { $ } from '#kit/document/jquery';
import { dataTypes } from './dataTypes';

it('formats each marked cell once, and leaves links and controls as they are', () => {
  const table = $(`<table><tr>
    <td type="float">1234.5</td><td type="date">05/06/2026</td><td type="float"><a href="#x">0</a></td>
    <td type="string"><b>two</b> <i>parts</i></td><td><input type="date" value="2026-06-05"></td>
    <td type="boolcheck">Y</td><td type="string">Type &amp;lt;</td>
  </tr></table>`);
  dataTypes.applyFormatting(table);
  const texts = () =>
    table
      .find('td')
      .get()
      .map(({ textContent }) => textContent);
  const first = texts();
  expect(first).toEqual(['1,234.50', '05/06/2026', '0.00', 'two parts', '', '', 'Type &lt;']);
  expect(table.find('a').attr('href')).toBe('#x');
  expect(table.find('[type="checkbox"]:checked:disabled')).toHaveLength(1);
  // The first pass has marked the formatted cells, and the selector skips marked ones.
  dataTypes.applyFormatting(table);
  expect(texts()).toEqual(first);
});

it.each([
  ['05/06/2026', '05/06/2026', ' Select'],
  [new Date(2026, 5, 5, 14, 30), '05/06/2026', '14:30'],
  [new Date(2026, 5, 5), '05/06/2026', ' Select'],
  ['soon', '', ' Select'],
])('sends the day and the time of %s', (value, day, time) => {
  expect(dataTypes.convertDateValueToUserPreferedFmt(value)).toBe(day);
  // Midnight counts as no time, so the third row gives ' Select' although its Date reads 00:00.
  expect(dataTypes.convertDateObjectToStandardFmt(value)).toBe(time);
});
