import type { AirDatepickerLocale } from 'air-datepicker';
import english from 'air-datepicker/locale/en';

/** The language files are not ES modules, and the build and the tests wrap them differently. */
const unwrap = (file: AirDatepickerLocale | { default: AirDatepickerLocale }) =>
  'default' in file ? file.default : file;

let current = unwrap(english);

/**
 * Returns the names and texts for a new calendar. A calendar does not change its language later.
 */
export const calendarLanguage = (): AirDatepickerLocale => current;

export function setCalendarLanguage(file: Parameters<typeof unwrap>[0]): void {
  current = unwrap(file);
}
