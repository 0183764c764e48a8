import { isDate, isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { convertStringToDateObject } from '#workspace/utilities/dates';
import { midnightOf } from './dayLimits';

export interface GivenHoliday {
  date?: unknown;
  description?: string;
}

/** Returns the day that a date or a text such as "5/3/2024" names, or nothing for one not in the calendar. */
export function givenDay(given: unknown): Date | undefined {
  const day = convertStringToDateObject(given);
  return isDate(day) ? midnightOf(day) : undefined;
}

/** Leaves out the holidays whose dates can't be read. Those without a description get the usual text. */
export const givenHolidays = (
  holidays: readonly GivenHoliday[],
  usualText: string,
): { date: Date; text: string }[] =>
  holidays.flatMap(({ date: given, description }) => {
    const date = givenDay(given);
    return date ? { date, text: isEmpty(description) ? usualText : htmlDecode(description) } : [];
  });
