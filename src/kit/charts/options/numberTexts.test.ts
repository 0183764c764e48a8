/*
 * Checks how numbers become texts under different chart attributes: scaled units, prefixes,
 * separators and rounding. Each case compares the value text, which follows the decimals
 * attributes, with the axis mark, which drops trailing zeros. Attributes are laid over the
 * defaults of a line chart, so a case names only what it changes.
 */
import { expect, it } from 'vitest';
import { defaultsFor } from '../chartDefaults';
import { readAttributes } from './attributes';
import { numberTexts } from './numberTexts';

const textsOf = (given: object, isSecondAxis?: boolean) =>
  numberTexts(readAttributes({ ...defaultsFor('LINE'), ...given }), isSecondAxis);

/**
 * The space before each unit is part of the unit, since the list is split at commas only. Without
 * it, 2500 becomes "₹2.50K".
 */
const rupees = { formatNumberScale: 1, numberScaleUnit: ' K, L, Cr', numberPrefix: '₹' };
const european = { decimalSeparator: ',', thousandSeparatorPosition: '3,3' };

// With 0 decimals, 2500 is first scaled to 2.5 and then rounded to 3, while the mark keeps 2.5.
it.each([
  [2500000, rupees, '₹25.00 L', '₹25 L'],
  [999, rupees, '₹999.00', '₹999'],
  [1000, rupees, '₹1.00 K', '₹1 K'],
  [-1500, rupees, '₹-1.50 K', '₹-1.5 K'],
  [123450000000, rupees, '₹12,345.00 Cr', '₹12,345 Cr'],
  [2500, { ...rupees, numberScaleUnit: 'K, L, Cr' }, '₹2.50K', '₹2.5K'],
  [2500, { ...rupees, decimals: 0 }, '₹3 K', '₹2.5 K'],
  [1234567.5, {}, '12,34,567.50', '12,34,567.5'],
  [1234567.5, european, '1.234.567,50', '1.234.567,5'],
  [1.005, {}, '1.01', '1.005'],
  [-0.001, {}, '0.00', '-0.001'],
  [12.5, { FORCEDECIMALS: '0', numbersuffix: '%' }, '12.5%', '12.5%'],
])('writes %d with %o as %s, and as the mark %s', (number, attributes, value, mark) => {
  const texts = textsOf(attributes);
  expect([texts.value(number), texts.mark(number)]).toEqual([value, mark]);
});

it('scales the second axis by an attribute of its own, and gives it no prefix', () => {
  // `formatNumberScale` is set here but governs the first axis only, so 2000 stays unscaled.
  expect(textsOf(rupees, true).mark(2000)).toBe('2,000');
  expect(textsOf({ ...rupees, sFormatNumberScale: 1 }, true).mark(2000)).toBe('2 K');
});
