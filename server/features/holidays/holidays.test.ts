/*
 * Starts the sample server at a fixed moment and reads the holiday list through a client, checking
 * it as a date-to-text map and as raw rows.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

test('the list has the weekends and holidays of two years, of which the holiday counts', async () => {
  // In India it is already the new year.
  const server = await startSampleServer({ now: '2025-12-31T20:00:00Z' });
  onTestFinished(server.close);
  const { HOLIDAY_LIST } = await openClient(server, 'desk1').send(
    'INIT_ACTION / HOLIDAY_LIST_VIEW',
  );
  const days = HOLIDAY_LIST.map((one: Record<string, string>) => [
    one.holiday_date,
    one.description,
  ]);
  // Object.fromEntries keeps the last entry of a repeated date, so this also checks that holidays
  // come after weekends.
  expect(Object.fromEntries(days)).toMatchObject({
    '2026-01-24': 'Weekend Day',
    '2026-01-26': 'Republic Day',
    // This holiday is a Saturday.
    '2026-08-15': 'Independence Day',
    '2027-12-26': 'Weekend Day',
  });
  const years = days.map(([day]: [string]) => day.slice(0, 4));
  expect(new Set(years)).toEqual(new Set(['2026', '2027']));
  // Repeated dates count twice here: 104 weekend days and 5 holidays a year.
  expect(days.length).toBe(2 * 104 + 10);
});
