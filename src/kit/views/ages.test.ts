/*
 * Compares the wording of distances in several languages under a fixed clock, restoring clock and
 * language after each case.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { distanceFromNow } from './ages';

const hour = 3_600_000;

afterEach(() => {
  vi.useRealTimers();
  preferences.setPrimaryLang('en_US');
});

// The largest unit with a whole step wins: 72 hours give 3 days, while 10 seconds fill no minute.
it.each([
  ['en_US', -19 * hour, '19 hours ago'],
  ['de_DE', -19 * hour, 'vor 19 Stunden'],
  ['de_DE', 72 * hour, 'in 3 Tagen'],
  ['de_DE', -10_000, 'vor 10 Sekunden'],
  ['hi_IN', -19 * hour, '19 घंटे पहले'],
])('in %s, a time %i ms from now reads "%s"', (language, distance, text) => {
  vi.useFakeTimers({ now: new Date(2026, 4, 15) });
  preferences.setPrimaryLang(language);
  expect(distanceFromNow(Date.now() + distance)).toBe(text);
});
