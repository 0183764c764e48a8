import { datePreferences } from './datePreferences';
import { formatDate, readDate } from './dateText';

export const requestFormat = 'd/m/Y';

/** Without separators only the leading zeros tell where the day ends and the month begins. */
function patternsToTry(pattern: string): string[] {
  if (/[a-z]{2}/i.test(pattern)) return [pattern];
  return ['d', 'j'].flatMap((day) =>
    ['m', 'n'].map((month) => pattern.replace(/[dj]/, day).replace(/[mn]/, month)),
  );
}

export const withMonthCapitalised = (text: string) =>
  text.toLowerCase().replace(/[a-z]/, (letter) => letter.toUpperCase());

/** Reads a text as a user writes the pattern: "5/3/2026" follows "d/m/Y" too. */
export function readDay(typed: string, pattern: string): Date | undefined {
  const text = withMonthCapitalised(typed.trim());
  for (const tried of patternsToTry(pattern)) {
    const day = readDate(text, tried);
    if (day) return day;
  }
  return undefined;
}

/**
 * Converts a date in the user's format to that of requests. Returns the empty text for anything
 * else.
 */
export function requestDate(typed: unknown): string {
  const day = readDay(String(typed ?? ''), datePreferences.getDateFormat());
  return day ? formatDate(day, requestFormat) : '';
}

/** Converts a date of a request to the user's format. Anything else is returned unchanged. */
export function shownDate(value: unknown): unknown {
  const day = readDate(String(value ?? '').trim(), requestFormat);
  return day ? formatDate(day, datePreferences.getDateFormat()) : value;
}
