import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { isDate } from '#core/values/kinds';
import { preferences } from '../preferences/preferences';
import { offsetMinutes, shift } from './offsets';

/** The rates backend always uses this time zone. */
const ratesOffset = 'GMT+0530';

const toClock = (date: Date, offset: string | null): Date => shift(date, offsetMinutes(offset));
const fromClock = (date: Date, offset: string | null): Date => shift(date, -offsetMinutes(offset));

/** Returns any value that is not a date as its text. */
const forDates =
  <Rest extends unknown[], Answer>(convert: (date: Date, ...rest: Rest) => Answer) =>
  (value: unknown, ...rest: Rest): Answer | string =>
    isDate(value) ? convert(value, ...rest) : String(value ?? '');

const write = (date: Date, delimiter?: string): string =>
  [
    formatDate(date, datePreferences.getDateFormat()),
    formatDate(date, TimezoneManager.timeformat),
  ].join(delimiter || ' ');

const withUserOffset = (text: string): string =>
  [text, preferences.getTimeZoneOffset()].filter(Boolean).join(' ');

/** Returns how far the user's clock is ahead of the server's, in minutes. */
const userAhead = (): number =>
  offsetMinutes(preferences.getTimeZoneOffset()) -
  offsetMinutes(preferences.getServerTimeZoneOffset());

/**
 * Converts date-times between the clocks of the server, of the user and of universal time. The
 * calendar fields of a date show the time on one of these clocks.
 */
export const TimezoneManager = {
  timeformat: preferences.getTimeFormat(),

  getPreferenceTimeZone: preferences.getTimeZone,
  getTimeFormat: (): string => TimezoneManager.timeformat,
  setTimeFormat(format: string): void {
    TimezoneManager.timeformat = format;
  },

  adjustOffset: toClock,
  adjustServerOffset: fromClock,
  reAdjustOffset: fromClock,
  reAdjustServerOffset: toClock,

  adjustDravikServerOffset: forDates((date) => fromClock(date, ratesOffset)),

  doSimpleTZConversion: forDates((date) => {
    const offset = preferences.getTimeZoneOffset();
    return offset ? toClock(date, offset) : date;
  }),

  getLocaleTime: forDates((date, delimiter?: string) =>
    write(shift(date, userAhead()), preferences.getTimeZoneOffset() ? delimiter : undefined),
  ),

  /** A text without a time means that day at the current time. */
  getLocaleTimeFromFormattedString(text: string): string {
    const [day, time = formatDate(new Date(), 'H:i:s')] = text.split(' ');
    const withZeros = `${day} ${time}`.replace(/\b\d\b/g, '0$&');
    const date = readDate(withZeros, 'd/m/Y H:i:s');
    return date ? withUserOffset(TimezoneManager.getLocaleTime(date)) : text;
  },

  getLocaleDateTimeDravikRateFormat(date: unknown): unknown {
    const converted = TimezoneManager.doSimpleTZConversion(date);
    return isDate(converted) ? withUserOffset(write(converted)) : date;
  },

  getServerTime: forDates((date, delimiter?: string) => {
    TimezoneManager.setTimeFormat(preferences.getTimeFormat());
    return write(shift(date, -userAhead()), delimiter);
  }),
};

Object.assign(preferences, { TimezoneManager });
