import { datePreferences } from './datePreferences';
import { formatDate, readDate } from './dateText';

export const requestFormat = 'd/m/Y';

const rewrite = (value: unknown, from: string, to: string): string | undefined => {
  const date = readDate(String(value ?? '').trim(), from);
  return date && formatDate(date, to);
};

/**
 * Converts a date in the user's format to that of requests. Returns the empty text for anything
 * else.
 */
export const requestDate = (typed: unknown): string =>
  rewrite(typed, datePreferences.getDateFormat(), requestFormat) ?? '';

/** Converts a date of a request to the user's format. Anything else is returned unchanged. */
export const shownDate = (value: unknown): unknown =>
  rewrite(value, requestFormat, datePreferences.getDateFormat()) ?? value;
