import { LOGGER } from '#core/log/logger';
import { isString } from '#core/values/kinds';

/** Reads a date that some views store as month, day and year with hyphens. Any other value is returned as it is. */
export function readStoredDate(value: unknown): unknown {
  if (!isString(value) || !value) return value;
  const [month = Number.NaN, day = Number.NaN, year = Number.NaN] = value.split('-').map(Number);
  const date = new Date();
  const read = new Date(year, month - 1, day);
  // This finds a day that its month doesn't have. A year of two digits is changed, too.
  const isReal =
    read.getFullYear() === year && read.getMonth() === month - 1 && read.getDate() === day;
  if (!isReal) {
    LOGGER.error('Invalid Date', value);
    return value;
  }
  date.setFullYear(year, month - 1, day);
  return date;
}
