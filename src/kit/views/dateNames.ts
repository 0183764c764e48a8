import { userLanguage } from '../layouts/language';

/**
 * Creating a formatter takes a hundred times as long as using it, and a date picker names 42 days
 * at once.
 */
const formatters = new Map<string, Intl.DateTimeFormat>();

/** Names the month or the weekday of a date in the user's language. */
export function dateNames(date: Date, options: Intl.DateTimeFormatOptions): string {
  const language = userLanguage();
  const key = JSON.stringify([language, options]);
  const formatter = formatters.get(key) ?? new Intl.DateTimeFormat(language, options);
  formatters.set(key, formatter);
  return formatter.format(date);
}
