import { LOGGER } from '#core/log/logger';
import { isString } from '#core/values/kinds';

/** Some views keep dates as month, day and year with hyphens. Any other value comes back as it is. */
export function readStoredDate(value: unknown): unknown {
  if (!isString(value) || !value) return value;
  const [month = Number.NaN, day = Number.NaN, year = Number.NaN] = value.split('-').map(Number);
  const date = new Date();
  const read = new Date(year, month - 1, day);
  // Months have different lengths, and a year of two digits means another one.
  const isReal =
    read.getFullYear() === year && read.getMonth() === month - 1 && read.getDate() === day;
  if (!isReal) {
    LOGGER.error('Invalid Date', value);
    return value;
  }
  date.setFullYear(year, month - 1, day);
  return date;
}
