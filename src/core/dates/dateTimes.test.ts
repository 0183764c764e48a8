/*
 * Checks that a recorded time names the same calendar day in each of the listed time zones,
 * whatever offset it was written with. The zone is set before anything is read, and results are
 * compared as formatted local days.
 */
import { expect, test, vi } from 'vitest';
import { formatDate } from './dateText';
import { readCalendarDay } from './dateTimes';

/** In Santiago, the clocks went from midnight to one o'clock on 6 September 2026. */
const zones = ['Asia/Kolkata', 'UTC', 'America/New_York', 'America/Santiago', 'Pacific/Auckland'];

test.each(zones)('in %s a time names the same day as elsewhere', (zone) => {
  vi.stubEnv('TZ', zone);
  const dayIn = (value: unknown) => {
    const day = readCalendarDay(value);
    return day && formatDate(day, 'd/m/Y');
  };
  // As a moment this is 18:30 on 9 January in UTC. The 10th comes out because the first ten
  // characters are read alone.
  expect(dayIn('2026-01-10T00:00:00+05:30')).toBe('10/01/2026');
  expect(dayIn('2026-01-10T23:59:59.000Z')).toBe('10/01/2026');
  expect(dayIn('2026-09-06T00:00:00+05:30')).toBe('06/09/2026');
  expect(dayIn('2026-01-10')).toBe('10/01/2026');
  expect(dayIn('05/03/2026 23:30:00')).toBe('05/03/2026');
  expect(dayIn('25/03/2026')).toBe('25/03/2026');
  expect(dayIn(new Date(2026, 0, 10, 23))).toBe('10/01/2026');
  for (const value of ['soon', '', null, undefined]) expect(dayIn(value)).toBeUndefined();
});
