/*
 * Checks the digit limits with amounts that just meet them or go beyond, and compares the whole
 * message, or undefined where no limit is broken.
 */
import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { useUsualFormats } from '#test/forms/userFormats';
import { amountDigitsFault } from './digitLimits';

useUsualFormats();

const limits = { integrallength: 5, decimallength: '2', minintegrallength: 2 };
/**
 * The 3 is the `decimals` argument of the call below, not the `decimallength` of 2.
 */
const [most, least] = ['Price: 5, 3', 'Price: at least 2'];

// In the second row neither the sign nor the last zero counts, so five and two digits remain.
test.each([
  ['12345.67', limits, '9', undefined],
  ['-12345.670', limits, '9', undefined],
  ['123456', limits, '9', most],
  ['12.345', limits, '9', most],
  ['123456', limits, undefined, undefined],
  ['123456', { ...limits, decimallength: 0 }, '9', undefined],
  ['1.50', limits, '9', least],
  ['12.000', { minintegrallength: 2, decimallength: 1 }, undefined, undefined],
  ['12345.00', {}, '5', undefined],
  ['100', {}, '2', 'Price: at most 2'],
  ['123456789012345678901', {}, undefined, 'ERR_INVALID_AMOUNT'],
])('%s within %j and the length %s: %s', (plain, given, maxLength, message) => {
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_MAXLENGTH_EXCEED_AMOUNT: '{0}: {1}, {2}' });
  expect(amountDigitsFault(plain, given, { elemLabel: 'Price', maxLength }, 3)).toBe(message);
});
