import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { readDay, requestFormat, shownDate, withMonthCapitalised } from '#core/dates/typedDates';
import { isDate } from '#core/values/kinds';

/** Returns a day as the model holds it, which is "DD/MM/YYYY". */
export const storedDate = (day: Date): string => formatDate(day, requestFormat);

/** Returns the day of a stored value or of a bound, at midnight. */
export const dayOf = (stored: unknown): Date | undefined =>
  readDate(isDate(stored) ? storedDate(stored) : String(stored ?? '').trim(), requestFormat);

/** Returns a stored date in the user's pattern. Anything else is shown as it stands. */
export const dateText = (stored: unknown): string => String(shownDate(stored) ?? '');

/**
 * Returns the value to store for a text in the user's pattern: the empty text for no text, and
 * undefined for one that names no day. While the text still shows the stored date, that date stays,
 * since a year of two digits does not tell its century.
 */
export function readTypedDate(typed: string, stored?: unknown): string | undefined {
  const text = withMonthCapitalised(typed.trim());
  if (text === '') return '';
  if (dayOf(stored) && text === dateText(stored)) return String(stored);
  const day = readDay(text, datePreferences.getDateFormat());
  return day && storedDate(day);
}

/** Lets digits and the pattern's separators pass, and letters where the pattern names the month. */
export function allowsDateTyping(typed: string): boolean {
  const pattern = datePreferences.getDateFormat();
  const allows = (character: string) =>
    /[a-z]/i.test(character)
      ? /[MF]/.test(pattern)
      : /\d/.test(character) || pattern.includes(character);
  return [...typed].every(allows);
}
