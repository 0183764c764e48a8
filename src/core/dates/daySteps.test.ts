/*
 * Checks that steps by months, forwards or backwards, land in the month aimed at.
 */
import { expect, test } from 'vitest';
import { addMonths } from './daySteps';

test('a month later is never the month after that', () => {
  expect(addMonths(new Date(2026, 0, 31), 1)).toEqual(new Date(2026, 1, 28));
  expect(addMonths(new Date(2026, 1, 28), -12)).toEqual(new Date(2025, 1, 28));
});
