/*
 * Converts between the server's day/month/year texts, `Date` objects and the format that the user
 * prefers. Plain dates are parsed and checked against the calendar here, while date-times go
 * through `readDate`. The two paths treat bad input differently: a plain date yields an error
 * text, a date-time comes back unchanged.
 */
import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { isDate, isString } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';

/**
 * This is also what `String` gives for a `Date` without a valid time, so the comparison in
 * `convertDateValueToUserPreferedFmt` catches both the text and such an object.
 */
const invalid = 'Invalid Date';

export const convertDateObjectToStandardFmt = (date: Date): string => formatDate(date, 'd/m/Y');

export const getSystemDate = (): string => convertDateObjectToStandardFmt(new Date());

/**
 * Reads day, month and year, with or without leading zeros. The result has the current time of day.
 */
export function convertStringToDateObject(value: unknown): unknown {
  if (!isString(value) || !value) return value;
  // Missing parts become `NaN`, which equals nothing, so a text such as "soon" fails the calendar
  // check below.
  const [day = Number.NaN, month = Number.NaN, year = Number.NaN] = value.split('/').map(Number);
  const date = new Date(year, month - 1, day);
  // `Date` rolls excess days and months over: 31/02/2020 becomes 2 March. Comparing the parts with
  // the input detects this, and also refuses two-digit years, since 21 is read as 1921.
  const isInCalendar =
    date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day;
  if (!isInCalendar) return invalid;
  const now = new Date();
  date.setHours(now.getHours(), now.getMinutes(), now.getSeconds(), now.getMilliseconds());
  return date;
}

export function convertDateValueToUserPreferedFmt(value: unknown): unknown {
  const date = convertStringToDateObject(value);
  if (String(date) === invalid) return 'error';
  return isDate(date) ? formatDate(date, datePreferences.getDateFormat()) : date;
}

/** Converts a date, or the server's text for one. Anything else is returned unchanged. */
function inUserFormat(value: unknown, offset?: string | null): unknown {
  const date = isString(value) ? readDate(value, 'd/m/Y H:i:s') : value;
  if (!isDate(date)) return value;
  const format = `${datePreferences.getDateFormat()} ${preferences.getTimeFormat()}`;
  // The filter drops a missing offset, so that no blank is left at the end.
  return [formatDate(date, format), offset].filter(Boolean).join(' ');
}

export const getFormattedDateAndTime = (value: unknown): unknown =>
  inUserFormat(value, preferences.getTimeZoneOffset());

export const getFormattedDateAndTimeNoTZ = (value: unknown): unknown => inUserFormat(value);
