import { formatDate, readDate } from '#core/dates/dateText';
import { givenDay } from './givenDays';

/** A browser's own date input holds its date and its bounds in this pattern. */
export const nativeFormat = 'Y-m-d';

export const nativeDate = (day: Date): string => formatDate(day, nativeFormat);

export const dayOfNative = (text: string): Date | undefined => readDate(text, nativeFormat);

/** Returns dates as a native input has them. What names no day is left out. */
export const nativeDates = (given: readonly unknown[]): string[] =>
  given.flatMap((date) => {
    const day = dayOfNative(String(date)) ?? givenDay(date);
    return day ? nativeDate(day) : [];
  });
