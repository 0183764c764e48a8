import { preferences } from '#metadata/preferences/preferences';

/** Names the month or the weekday of a date in the user's language. */
export function dateNames(date: Date, options: Intl.DateTimeFormatOptions): string {
  const language = preferences.getPrimaryLang()?.replaceAll('_', '-') || undefined;
  return new Intl.DateTimeFormat(language, options).format(date);
}
