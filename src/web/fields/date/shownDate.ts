import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { givenDay } from '#forms/values/dates/givenDays';
import { pickerPattern } from '#forms/values/dates/pickerNotation';

/** Gives the calendar's pattern for each of the user's that a date field shows. */
const preferredDateFormats: Record<string, string | undefined> = {
  'd-m-y': 'dd-mm-y',
  'd-m-Y': 'dd-mm-yy',
  'm/d/Y': 'mm/dd/yy',
  'd/m/Y': 'dd/mm/yy',
  'm-d-Y': 'mm-dd-yy',
  'Y-m-d': 'yy-mm-dd',
};

export const shownDateFormat = (): string =>
  preferredDateFormats[datePreferences.getDateFormat()] ?? 'yy-mm-dd';

/** Writes a stored date as the user reads it. What names no day stays as it is. */
export function shownDay(stored: unknown): string {
  const day = givenDay(stored);
  return day ? formatDate(day, pickerPattern(shownDateFormat())) : String(stored ?? '');
}
