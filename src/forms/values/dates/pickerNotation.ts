import { readDate } from '#core/dates/dateText';
import { addDays, addMonths } from '#core/dates/daySteps';
import { isDate, isNumber } from '#core/values/kinds';
import { midnightOf } from './dayLimits';

const codes: Record<string, string> = {
  dd: 'd',
  d: 'j',
  mm: 'm',
  m: 'n',
  MM: 'F',
  M: 'M',
  yy: 'Y',
  y: 'y',
};

/** The callers of a calendar write patterns such as "mm/dd/yy". Returns one in single-letter codes. */
export const pickerPattern = (format: string): string =>
  format.replace(/dd?|mm?|MM?|yy?/g, (letters) => codes[letters] ?? letters);

const steps: Record<string, (day: Date, count: number) => Date> = {
  d: addDays,
  w: (day, count) => addDays(day, 7 * count),
  m: addMonths,
  y: (day, count) => addMonths(day, 12 * count),
};

/** Reads a bound: a date, a number of days from today, a text such as "+1m +10d", or one in the pattern. */
export function pickerBound(given: unknown, pattern: string): Date | undefined {
  const today = midnightOf(new Date());
  if (isDate(given)) return midnightOf(given);
  if (isNumber(given)) return addDays(today, given);
  const text = String(given ?? '').trim();
  const day = readDate(text, pattern);
  // A number matches only as a whole, or a long one before a wrong letter would take ages.
  if (day || !/^(?:[+-]?\d+(?!\d)(?:\s*[dwmy])?\s*)+$/i.test(text)) return day;
  return [...text.matchAll(/([+-]?\d+)\s*([dwmy]?)/gi)].reduce(
    (moved, [, count, unit]) => steps[unit?.toLowerCase() || 'd']?.(moved, Number(count)) ?? moved,
    today,
  );
}
