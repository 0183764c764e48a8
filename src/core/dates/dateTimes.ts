import dayjs from 'dayjs';
import { isEmpty } from '../values/kinds';
import { readDate } from './dateText';

/** Reads a moment as the server writes it in records. Returns undefined for any other value. */
export function readDateTime(value: unknown): Date | undefined {
  if (isEmpty(value)) return undefined;
  const date = dayjs(value as string);
  return date.isValid() ? date.toDate() : undefined;
}

/**
 * Reads the day that a time in a record names. The server writes a day as midnight in its own time zone, and on a
 * device further west that moment belongs to the day before. In the records of services, the day of the month stands
 * first.
 */
export function readCalendarDay(value: unknown): Date | undefined {
  const day = String(value ?? '').slice(0, 10);
  return readDate(day, 'Y-m-d') ?? readDate(day, 'd/m/Y') ?? readDateTime(value);
}
