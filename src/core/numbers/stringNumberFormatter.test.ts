import { expect, test } from 'vitest';
import { stringnumformatter } from './stringNumberFormatter';

const { usFormatter, euroFormatter, indianFormatter } = stringnumformatter();

test.each([
  ['1234567.5', undefined, '1,234,567.50', '1.234.567,50', '12,34,567.50'],
  ['-1234567.5', 0, '-1,234,567', '-1.234.567', '-12,34,567'],
  ['100000', 'x', '100,000.00', '100.000,00', '1,00,000.00'],
  ['-123', 2, '-123.00', '-123,00', '-123.00'],
  ['12345.678', '3', '12,345.678', '12.345,678', '12,345.678'],
  ['12345.678', 2, '12,345.67', '12.345,67', '12,345.67'],
  ['007.5', 2, '7.50', '7,50', '7.50'],
  ['.5', 2, '.50', ',50', '.50'],
  ['', 0, '', '', ''],
  ['-0.5', 0, '-0', '-0', '-0'],
  ['12.3a', 2, '12.3a', '12,3a', '12.3a'],
])('%j with %j decimals', (value, decimals, us, euro, indian) => {
  expect(usFormatter(value, decimals)).toBe(us);
  expect(euroFormatter(value, decimals)).toBe(euro);
  expect(indianFormatter(value, decimals)).toBe(indian);
});

test('a letter in the whole part is an error', () => {
  for (const format of [usFormatter, euroFormatter, indianFormatter]) {
    expect(() => format('12a')).toThrow('12a');
  }
});
