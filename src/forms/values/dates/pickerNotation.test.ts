/*
 * Resolves each notation of a bound against a clock frozen at noon on 31 January 2024, because
 * relative bounds count from today.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { pickerBound, pickerPattern } from './pickerNotation';
import { storedDate } from './typedDate';

afterEach(() => void vi.useRealTimers());

// Steps apply from left to right: "+1m" stops at 29 February, then "+10d" gives 10 March. The long
// run of digits must fail quickly.
test.each([
  [-20, '11/01/2024'],
  ['+1m +10d', '10/03/2024'],
  ['-1y', '31/01/2023'],
  ['+1M', '29/02/2024'],
  ['2w', '14/02/2024'],
  ['02/05/2024', '05/02/2024'],
  [new Date(2024, 1, 5, 9), '05/02/2024'],
  ['soon', undefined],
  [`${'1'.repeat(50)}x`, undefined],
  [undefined, undefined],
])('on 31 January 2024 the bound %j is %s', (given, expected) => {
  vi.useFakeTimers({ now: new Date(2024, 0, 31, 12) });
  const bound = pickerBound(given, pickerPattern('mm/dd/yy'));
  expect(bound && storedDate(bound)).toBe(expected);
});
