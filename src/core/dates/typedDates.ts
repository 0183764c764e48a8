import { datePreferences } from './datePreferences';
import { formatDate, readDate } from './dateText';

export const requestFormat = 'd/m/Y';

const rewrite = (value: unknown, from: string, to: string): string | undefined => {
  const date = readDate(String(value ?? '').trim(), from);
  return date && formatDate(date, to);
};

/** A date in the user's format as requests have it; empty for anything else. */
export const requestDate = (typed: unknown): string =>
  rewrite(typed, datePreferences.getDateFormat(), requestFormat) ?? '';

/** Returns a date of a request in the user's format. Anything else stays as it is. */
export const shownDate = (value: unknown): unknown =>
  rewrite(value, requestFormat, datePreferences.getDateFormat()) ?? value;
