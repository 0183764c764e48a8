/*
 * Checks exact comparison, subtraction and grouping on decimal texts, including lengths that a
 * number could not hold exactly. The tests share one instance, which is possible because the style
 * table reads the preferences anew at each lookup.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { defaultPreferences } from '../needs';
import { vq } from '../root';
import { stringnumber } from './stringNumber';

const numbers = stringnumber.getInstance();

// Differing whole parts decide alone, so "2.x" against "1" is 1. With equal whole parts the
// fraction is read too, and "x" makes the result NaN.
test.each([
  ['1.50', '1.5', 0],
  ['007', '7', 0],
  ['2', '10', -1],
  ['1.05', '1.5', -1],
  ['12345678901234567891', '12345678901234567890', 1],
  ['-1', '2', Number.NaN],
  ['2.x', '1', 1],
  ['1.x', '1', Number.NaN],
])('compare2Num(%j, %j) is %j', (a, b, order) => {
  expect(numbers.compare2Num(a, b)).toBe(order);
});

// A value without a point gets the fraction "00000", which is why 10 - 3 has five decimals.
test.each([
  ['10.5', '3.25', '7.25'],
  ['3.25', '10.5', '-7.25'],
  ['1.05', '0.5', '0.55'],
  ['0.5', '0.75', '-0.25'],
  ['100', '0.01', '99.99000'],
  ['10', '3', '7.00000'],
  ['5', '5', '0.00000'],
  ['12.30', '12.3', '0.00'],
  ['10000000000000000000', '0.00000000000000000001', '9999999999999999999.99999999999999999999'],
  ['1,000', '1', Number.NaN],
])('sub(%j, %j) is %j', (a, b, difference) => {
  expect(numbers.sub(a, b)).toBe(difference);
});

// A signed text passes the check for numbers, and only the split into digits throws.
test('sub refuses a sign', () => {
  expect(() => numbers.sub('-5', '3')).toThrow();
  expect(() => numbers.sub('5', '-3')).toThrow();
});

test('digits are borrowed and carried', () => {
  expect(numbers._sub('100', '001')).toBe('099');
  // The middle 0 becomes 9 and the search moves on to the 1, which becomes 0. The last digit is
  // then 0 + 10 - 1 = 9.
  expect(numbers._borrow([1, 0, 0], 2, 1, 1)).toEqual([[0, 9, 0], 9]);
  expect(numbers._add([9, 9], [0, 1])).toEqual([1, 0, 0]);
  expect([numbers.toNumArray(''), numbers.toNumArray('12a')]).toEqual([[], null]);
});

// Zeros are removed only at the very start and before another digit, so a sign keeps them.
test.each([
  ['007.5', '7.5'],
  ['000', '0.00000'],
  ['00.5', '0.5'],
  ['.5', '.5'],
  ['-05', '-05.00000'],
])('basicFormatter(%j) is %j', (value, plain) => {
  expect(numbers.basicFormatter(value)).toBe(plain);
});

describe('grouping', () => {
  afterEach(() => {
    delete vq.preferences;
  });

  test('always ends in a point and the decimals, and knows no sign', () => {
    expect(numbers.europeanFormatter('1234567.5')).toBe('1,234,567.50');
    expect(numbers.indianFormatter('1234567.5', 0)).toBe('12,34,567.');
    expect(() => numbers.europeanFormatter('-1')).toThrow();
  });

  test('the style table follows the amount format record', () => {
    // The lookup has to happen inside the function, since the returned formatter keeps its style.
    const formatted = () => numbers.formatterFactory['#,###.##']?.('1234567', 2);
    expect(formatted()).toBe('1,234,567.00');
    vq.preferences = {
      ...defaultPreferences,
      getAmountFormatJson: () => ({ leadingGroupSize: '2' }),
    };
    expect(formatted()).toBe('12,34,567.00');
  });
});
