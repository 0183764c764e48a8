/*
 * Checks that real dates are read, and that other values come back untouched, with an error logged
 * just for texts that aren't empty.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { readStoredDate } from './storedDate';

test('month, day and year are a date', () => {
  const date = readStoredDate('02-29-2016') as Date;
  expect([date.getFullYear(), date.getMonth(), date.getDate()]).toEqual([2016, 1, 29]);
});

test.each([
  ['02-29-2015', 1],
  ['12/31/2016', 1],
  ['12-31-16', 1],
  ['12-2016', 1],
  ['', 0],
  [new Date(), 0],
])('%s comes back as it is', (value, errors) => {
  // Spying again on the same method gives the same spy, so calls of earlier cases must be cleared.
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  error.mockClear();
  expect(readStoredDate(value)).toBe(value);
  expect(error).toHaveBeenCalledTimes(errors);
});
