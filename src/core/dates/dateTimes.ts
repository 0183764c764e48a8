import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import { isEmpty } from '../values/kinds';

dayjs.extend(relativeTime);

/** Reads a moment as the server writes it in records. Returns undefined for any other value. */
export function readDateTime(value: unknown): Date | undefined {
  if (isEmpty(value)) return undefined;
  const date = dayjs(value as string);
  return date.isValid() ? date.toDate() : undefined;
}

/** Returns the distance from now, such as "in 3 days". */
export const distanceFromNow = (date: Date): string => dayjs(date).fromNow();
