/*
 * Checks the conversion of the server's day/month/year texts into dates and into the user's
 * format, under a fixed clock and fixed preferences. The clock matters because a converted date
 * takes over the current time of day.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import * as dates from './dates';

/**
 * Months count from 0, so this is 31 January 2026. Its time, 14:05:09.007, reappears in the dates
 * expected below.
 */
const now = new Date(2026, 0, 31, 14, 5, 9, 7);

beforeAll(() => {
  vi.useFakeTimers({ now });
  preferences.setDateFormatJson({
    datePositionOne: 'yyyy',
    dateSeparatorOne: '-',
    datePositionTwo: 'MM',
    dateSeparatorTwo: '-',
    datePositionThree: 'dd',
  });
  preferences.setTimeFormat('h:i a');
  preferences.setTimeZoneOffset('GMT+0530');
});
afterAll(() => {
  vi.useRealTimers();
});

// `Date` would roll 31/02/2020 over to 2 March and read the year 21 as 1921. Both differ from the
// given parts and are therefore refused. Values that are empty or not texts pass through
// unchanged.
test.each([
  ['05/07/2021', new Date(2021, 6, 5, 14, 5, 9, 7), '2021-07-05'],
  ['29/2/2024', new Date(2024, 1, 29, 14, 5, 9, 7), '2024-02-29'],
  ['31/02/2020', 'Invalid Date', 'error'],
  ['12/1/21', 'Invalid Date', 'error'],
  ['01/13/2021', 'Invalid Date', 'error'],
  ['soon', 'Invalid Date', 'error'],
  ['', '', ''],
  [undefined, undefined, undefined],
  [5, 5, 5],
  [now, now, '2026-01-31'],
])('%o reads as the date %o, for the user %s', (value, date, shown) => {
  expect(dates.convertStringToDateObject(value)).toEqual(date);
  expect(dates.convertDateValueToUserPreferedFmt(value)).toBe(shown);
});

test.each([
  ['05/07/2021 16:30:00', '2021-07-05 04:30 pm'],
  [now, '2026-01-31 02:05 pm'],
])('the date-time %o is shown as %s, with or without the time zone', (value, shown) => {
  expect(dates.getFormattedDateAndTimeNoTZ(value)).toBe(shown);
  expect(dates.getFormattedDateAndTime(value)).toBe(`${shown} GMT+0530`);
});

// A day that does not exist, a missing time and empty values all come back as they were given,
// without the time zone.
test.each(['31/02/2021 16:30:00', '05/07/2021', '', null])('%o is no date-time', (value) => {
  expect(dates.getFormattedDateAndTime(value)).toBe(value);
});

test('the system date is written as the server writes dates', () => {
  expect(dates.getSystemDate()).toBe('31/01/2026');
});
