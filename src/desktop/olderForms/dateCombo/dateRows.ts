import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { isDate } from '#core/values/kinds';
import { givenDay } from '#forms/values/dates/givenDays';
import { storedDate } from '#forms/values/dates/typedDate';

/** An entry of a list of dates: the user reads its value, and the form gets its key. */
export interface DateRow {
  key: string;
  value: string;
}

const shownDay = (date: unknown): string =>
  isDate(date) && !Number.isNaN(date.getTime())
    ? formatDate(date, datePreferences.getDateFormat())
    : 'NaD';

export const dateRows = (keys: readonly unknown[], dates: readonly unknown[]): DateRow[] =>
  keys.map((key, at) => ({ key: String(key), value: shownDay(dates[at]) }));

const keyText = (key: unknown): string => {
  const day = givenDay(key);
  return day ? storedDate(day) : String(key);
};

/**
 * Sorts dates, which may be texts such as "5/3/2024". The newest comes first, and texts that are no date come last.
 */
export function newestFirst(keys: readonly unknown[], dates: readonly unknown[]): DateRow[] {
  const pairs = keys
    .map((key, at) => ({ key: keyText(key), day: givenDay(dates[at]) }))
    .toSorted((one, other) => Number(other.day ?? 0) - Number(one.day ?? 0));
  return dateRows(
    pairs.map(({ key }) => key),
    pairs.map(({ day }) => day),
  );
}
