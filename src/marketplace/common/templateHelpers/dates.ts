/*
 * Turns date values into texts for templates and for scripts that use the global functions. Both
 * functions return "--" for a value that can't be read as a date.
 */
import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { readCalendarDay, readDateTime } from '#core/dates/dateTimes';
import { distanceFromNow } from '#kit/views/ages';

/** Formats the day of a date or time according to the user's preferences. */
export function toPreferedDate(value: unknown): string {
  const date = readCalendarDay(value);
  if (!date) return '--';
  const pattern = datePreferences.getDateFormat();
  // Without a preferred format the value is shown as it came.
  return pattern ? formatDate(date, pattern) : String(value);
}

export function fromNowDate(value: unknown): string {
  const date = readDateTime(value);
  return date ? distanceFromNow(date) : '--';
}

Object.assign(globalThis, { toPreferedDate, fromNowDate });

/**
 * The same functions under the shorter names that templates use, as in `{{toDate v}}`.
 */
export const dateValues = { toDate: toPreferedDate, fromNow: fromNowDate };
