import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { preferences } from '../preferences/preferences';
import { TimezoneManager } from './timeZoneManager';

const noon = new Date(2026, 6, 5, 12);

beforeEach(() => {
  preferences.setTimeFormat('H:i:s');
  preferences.setServerTimeZoneOffset('GMT+0530');
  preferences.setTimeZoneOffset('GMT+01:00');
  TimezoneManager.setTimeFormat('H:i:s');
});
afterEach(() => {
  vi.unstubAllEnvs();
});

test("times go from the server's clock to the user's and back", () => {
  expect(TimezoneManager.getLocaleTime(noon)).toBe('05/07/2026 07:30:00');
  expect(TimezoneManager.getLocaleTime(noon, ',')).toBe('05/07/2026,07:30:00');
  expect(TimezoneManager.getServerTime(new Date(2026, 6, 5, 7, 30))).toBe('05/07/2026 12:00:00');
  for (const text of ['05/07/2026 12:00:00', '5/7/2026 12:0:0']) {
    expect(TimezoneManager.getLocaleTimeFromFormattedString(text)).toBe(
      '05/07/2026 07:30:00 GMT+01:00',
    );
  }
  expect(TimezoneManager.getLocaleDateTimeDravikRateFormat(noon)).toBe(
    '05/07/2026 13:00:00 GMT+01:00',
  );
});

test.each([
  ['GMT+0530', 17, 30],
  ['GMT+05:30', 17, 30],
  [' GMT-04:00 ', 8, 0],
  ['GMT', 12, 0],
  ['GMT+5', 12, 0],
])('%s is one offset in every operation', (offset, hours, minutes) => {
  const ahead = new Date(2026, 6, 5, hours, minutes);
  expect(TimezoneManager.adjustOffset(noon, offset)).toEqual(ahead);
  expect(TimezoneManager.reAdjustServerOffset(noon, offset)).toEqual(ahead);
  expect(TimezoneManager.adjustServerOffset(ahead, offset)).toEqual(noon);
  expect(TimezoneManager.reAdjustOffset(ahead, offset)).toEqual(noon);
});

test("the device's own summer time does not show", () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const night = new Date(2026, 2, 29, 0, 30);
  expect(night.getTimezoneOffset()).toBe(-60);
  expect(TimezoneManager.adjustOffset(night, 'GMT+0530')).toEqual(new Date(2026, 2, 29, 6));
});

test('without offsets a time stays as it is', () => {
  preferences.setServerTimeZoneOffset(null);
  preferences.setTimeZoneOffset(null);
  expect(TimezoneManager.doSimpleTZConversion(noon)).toBe(noon);
  expect(TimezoneManager.getLocaleTime(noon, ',')).toBe('05/07/2026 12:00:00');
  preferences.setTimeFormat('h:i a');
  expect(TimezoneManager.getServerTime(noon)).toBe('05/07/2026 12:00 pm');
  expect(TimezoneManager.getTimeFormat()).toBe('h:i a');
});

test('what is no date comes back', () => {
  expect(TimezoneManager.getLocaleTime('soon')).toBe('soon');
  expect(TimezoneManager.getLocaleTimeFromFormattedString('31/02/2026 10:00:00')).toBe(
    '31/02/2026 10:00:00',
  );
  expect(TimezoneManager.getLocaleDateTimeDravikRateFormat('')).toBe('');
});
