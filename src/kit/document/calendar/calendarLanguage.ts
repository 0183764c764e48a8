import type { AirDatepickerLocale } from 'air-datepicker';
import english from 'air-datepicker/locale/en';

/** The files of the languages are no ES modules, and the build and the tests wrap them differently. */
const unwrap = (file: AirDatepickerLocale | { default: AirDatepickerLocale }) =>
  'default' in file ? file.default : file;

let current = unwrap(english);

/** Returns the names and texts for a new calendar, which keeps them. */
export const calendarLanguage = (): AirDatepickerLocale => current;

export function setCalendarLanguage(file: Parameters<typeof unwrap>[0]): void {
  current = unwrap(file);
}
