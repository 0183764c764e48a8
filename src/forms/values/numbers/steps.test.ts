/*
 * Checks the arithmetic behind spinners and sliders: a step, its bounds, the text shown, and the
 * verdict on a value. Values come as numbers or as text, and spinner results are compared as text,
 * so that a lost zero or floating-point noise would show.
 */
import { expect, test } from 'vitest';
import { preferAmounts, useUsualFormats } from '#test/forms/userFormats';
import {
  defaultPositions,
  judgeSlider,
  judgeSpinner,
  shownNumber,
  sliderPositions,
  sliderRange,
  stepped,
  withinBounds,
  withinRange,
} from './steps';

useUsualFormats();

// With 2 decimals, 1.005 becomes 100 units, and one more gives 1.01. With 1 decimal, a step of
// 0.25 rounds to 3 units, so 2.5 becomes 2.8. Without a precision, the value's own decimals set
// the scale, so 3.5 becomes 4.5.
test.each([
  ['1.005', 1, { decimalPrecision: 2 }, '1.01'],
  ['', 1, { decimalPrecision: '2' }, '0.01'],
  ['2.5', 1, { decimalPrecision: 1, stepValue: 0.25 }, '2.8'],
  ['-1.25', 1, { decimalPrecision: 1 }, '-1.1'],
  ['', 1, { decimalPrecision: 8 }, '0.00000001'],
  ['12', 1, { stepValue: '5' }, '17'],
  [17, -1, { stepValue: 5 }, '12'],
  ['3.5', 1, {}, '4.5'],
  ['0.5', -1, {}, '-0.5'],
  ['1', -1, {}, '0'],
  ['1,500', 1, { maxLength: 2000 }, '1501'],
  ['98', 1, { stepValue: 5, maxValue: 100 }, '100'],
  ['0', -1, { minValue: 0 }, '0'],
  ['many', 1, {}, undefined],
] as const)('%j stepped by %i with %j is %j', (stored, direction, settings, result) => {
  expect(stepped(stored, direction, settings)).toBe(result);
});

// A value within its bounds keeps its text, so "2.50" keeps its zero. Text that is no number
// compares as NaN, lies beyond no bound and comes back as it is.
test.each([
  ['150', { maxLength: 100 }, '100'],
  ['1,500', { minLength: 10, maxLength: '2,000' }, '1500'],
  ['2', { minLength: 1, minValue: 3 }, '3'],
  ['2.50', { minLength: '', maxLength: '' }, '2.50'],
  ['', { minLength: 1 }, ''],
  ['many', { minLength: 1 }, 'many'],
])('%j within %j is %j', (stored, bounds, result) => {
  expect(withinBounds(stored, bounds)).toBe(result);
});

test("a spinner groups its digits in the user's format", () => {
  preferAmounts('european');
  expect(shownNumber('1500', {})).toBe('1.500');
  expect(shownNumber('3.5', {})).toBe('3,5');
  expect(shownNumber(1500, { decimalPrecision: 2 })).toBe('1.500,00');
});

test('a mandatory spinner takes 0, and has one message for all else', () => {
  const messages = [0, '', 'many'].map(
    (value) => judgeSpinner(value, { allowBlank: false }).message,
  );
  expect(messages).toEqual(['', 'ERR_INVALID_NUMBER', 'ERR_INVALID_NUMBER']);
});

// The text is split before its parts are read; otherwise "20,400" would count as one grouped
// number, 20400.
test.each([
  ['20,40', [20, 40]],
  ['20,400', [20, 400]],
  [
    ['20', 40],
    [20, 40],
  ],
  [0, [0]],
  ['', []],
  [null, []],
])('a slider reads %j as %j', (stored, positions) => {
  expect(sliderPositions(stored)).toEqual(positions);
});

test('a slider without bounds runs from 0 to 100', () => {
  expect(sliderRange({ minLength: '' })).toEqual({ min: 0, max: 100 });
  expect(sliderRange({ minValue: '5', maxLength: 50 })).toEqual({ min: 5, max: 50 });
});

// Three thumbs from 10 to 15 stand 2.5 apart, and the middle one rounds from 12.5 to 13.
test('thumbs without a value spread over the range, and thumbs beyond it move to its ends', () => {
  const bounds = { minValue: '10', maxValue: '15' };
  expect([1, 3].map((count) => defaultPositions(count, bounds))).toEqual([[10], [10, 13, 15]]);
  expect(withinRange([2, 12, 40], bounds)).toBe('10,12,15');
});

// An empty list joins to an empty text, which fails as blank, while 0 becomes "0".
test('a slider takes 0 as a value, and its range does not measure the text', () => {
  const rules = { allowBlank: false, minLength: 5, maxLength: 9 };
  expect([0, '7', '', []].map((value) => judgeSlider(value, rules).isValid)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
