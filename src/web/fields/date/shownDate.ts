import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { givenDay } from '#forms/values/dates/givenDays';
import { pickerPattern } from '#forms/values/dates/pickerNotation';

/** The calendar's patterns for the user's preferred formats. A date field supports only these. */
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

/** Formats a stored date for the user. Anything that isn't a date stays as it is. */
export function shownDay(stored: unknown): string {
  const day = givenDay(stored);
  return day ? formatDate(day, pickerPattern(shownDateFormat())) : String(stored ?? '');
}
