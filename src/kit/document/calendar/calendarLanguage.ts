import type { AirDatepickerLocale } from 'air-datepicker';
import englishFile from 'air-datepicker/locale/en';
import { readsEnglish } from '../../layouts/language';
import { dateNames } from '../../views/dateNames';

/** The language files are not ES modules, and the build and the tests wrap them differently. */
const unwrap = (file: AirDatepickerLocale | { default: AirDatepickerLocale }) =>
  'default' in file ? file.default : file;

const english = unwrap(englishFile);

let chosen: AirDatepickerLocale | undefined;

/** The first of January 2023 was a Sunday, with which the library's weeks begin. */
const weekdays = (weekday: 'long' | 'short') =>
  Array.from({ length: 7 }, (_, day) => dateNames(new Date(2023, 0, 1 + day), { weekday }));

const months = (month: 'long' | 'short') =>
  Array.from({ length: 12 }, (_, index) => dateNames(new Date(2023, index), { month }));

/** Returns the names and texts for a new calendar. A calendar does not change its language later. */
export function calendarLanguage(): AirDatepickerLocale {
  if (chosen) return chosen;
  if (readsEnglish()) return english;
  const short = weekdays('short');
  return {
    ...english,
    days: weekdays('long'),
    daysShort: short,
    daysMin: short,
    months: months('long'),
    monthsShort: months('short'),
  };
}

/** Sets a language for all calendars, whatever the user's is. */
export function setCalendarLanguage(file: Parameters<typeof unwrap>[0]): void {
  chosen = unwrap(file);
}
