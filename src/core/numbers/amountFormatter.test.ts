/*
 * Checks that plain amounts are written in the user's style and that anything else gives the empty
 * text. The formatter reads the preferences at each call, so a test has to set them before it
 * formats, and they are removed afterwards.
 */
import { afterEach, expect, test } from 'vitest';
import { defaultPreferences } from '../needs';
import { vq } from '../root';
import { amountFormatter } from './amountFormatter';

const { basicFormatter } = amountFormatter.getInstance();

const prefer = (
  groupSeparator: string,
  decimalSeparator: string,
  groupSize: string,
  leadingGroupSize: string,
) => {
  const format = { groupSeparator, decimalSeparator, groupSize, leadingGroupSize };
  vq.preferences = { ...defaultPreferences, getAmountFormatJson: () => format };
};

afterEach(() => {
  delete vq.preferences;
});

// Decimals are cut, not rounded: -1234.567 with 0 decimals gives -1,234. In the last row, the
// empty group separator is kept, while the empty decimal separator and the sizes of 0 fall back to
// the usual style.
test.each([
  [',', '.', '3', '3', '1234567.5', undefined, '1,234,567.50'],
  [',', '.', '3', '2', '1234567.5', 2, '12,34,567.50'],
  ['S', ',', '3', '3', '1234567.5', 1, '1 234 567,5'],
  [',', '.', '3', '3', '-1234.567', 0, '-1,234'],
  ['', '', '0', '0', '1234.5', 2, '1234.50'],
] as const)('%j %j %s %s writes %s with %s decimals', (group, point, size, leading, ...rest) => {
  const [value, decimals, written] = rest;
  prefer(group, point, size, leading);
  expect(basicFormatter(value, decimals)).toBe(written);
});

test('without a record the style is the US one', () => {
  expect(basicFormatter('1234567.5')).toBe('1,234,567.50');
});

test.each(['12a', '12.3a', '', '-', '.', '1,000', undefined, null])('%j is no amount', (value) => {
  expect(basicFormatter(value, 2)).toBe('');
});
