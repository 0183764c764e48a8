import { readDate } from '#core/dates/dateText';
import { isDate, isEmpty } from '#core/values/kinds';
import { storedDate } from '#forms/values/dates/typedDate';
import type { FilterRow } from '../filterTypes';

/** A way to compare a column with dates. */
export interface DateMode {
  /** The key of the entry that is ticked. */
  key: string;
  itemId: string;
  constraint: string;
  label: string;
  /**
   * The keys of the fields with the dates. The next member is that of the field with the number of days or months.
   */
  dates: string[];
  count?: string;
}

const modeOfDay = (key: string, constraint: string): DateMode => ({
  ...{ key, constraint, itemId: key, label: key, dates: [`range-${key}`] },
});

const modeOfPeriods = (key: string, constraint: string, label: string): DateMode => ({
  ...{ key, constraint, label, itemId: `range-${key}`, dates: [], count: `range-${key}periods` },
});

export const dateModes: DateMode[] = [
  modeOfDay('on', 'dtEquals'),
  modeOfDay('before', 'lt'),
  modeOfDay('after', 'gt'),
  {
    ...{ key: 'between', itemId: 'range-between', constraint: 'range', label: 'between' },
    dates: ['range-betweenfrom', 'range-betweento'],
  },
  modeOfPeriods('last_n_days', 'LAST_N_DAY', 'last days'),
  modeOfPeriods('last_n_months', 'LAST_N_MONTH', 'last months'),
  {
    ...{ key: 'range-lastmonth', itemId: 'range-lastmonth', constraint: 'PREVIOUS_MONTH' },
    ...{ label: 'previous month', dates: [] },
  },
];

/** Returns the keys of the fields of a mode. */
export const fieldKeys = ({ dates, count }: DateMode): string[] => (count ? [count] : dates);

/** The values of the fields by their keys: a date, a number, or an empty text. */
export type DateValues = Record<string, unknown>;

/** Returns the key of the message that says why a mode can't be used with these values, or undefined. */
export function refusalKey({ dates, count }: DateMode, values: DateValues): string | undefined {
  if (count) {
    if (!Number.isInteger(Number(values[count] || Number.NaN))) return 'LBL_DATE_ENTER';
    return Number(values[count]) > 0 ? undefined : 'LBL_DATE_ENTER_NEGATIVE';
  }
  const [first, second] = dates.map((key) => values[key]);
  if (isDate(first) && isDate(second)) return first < second ? undefined : 'LBL_DATE_SELECT';
  return dates.length && !isDate(first) && !isDate(second) ? 'LBL_DATE_ENTERDATE' : undefined;
}

/** Says whether all fields of a mode are filled. */
export const isComplete = (mode: DateMode, values: DateValues): boolean =>
  fieldKeys(mode).every((key) => !isEmpty(values[key]));

/** Returns the values of a condition: the number, and the dates in the format of requests. */
export function rowValues({ dates, count }: DateMode, values: DateValues): unknown[] {
  const [first = '', second = ''] = dates.map((key) => storedDate(values[key] as Date));
  return [count ? values[count] : '', first, second];
}

/** Conditions in requests have the day first, and some stored ones the month. */
const readDay = (value: unknown): unknown => {
  const text = String(value ?? '');
  return isDate(value) ? value : (readDate(text, 'd/m/Y') ?? readDate(text, 'm-d-Y') ?? '');
};

/** Returns the values of a condition for the fields of its mode. */
export function fieldValues({ dates, count }: DateMode, row: FilterRow): DateValues {
  const { FLD_FILTER_VALUES: values } = row;
  // Some saved views have no text before the dates.
  const days = values.length > 2 ? values.slice(1) : values;
  const filled = dates.map((key, index) => [key, readDay(days[index])]);
  return Object.fromEntries(count ? [[count, values[0]]] : filled);
}
