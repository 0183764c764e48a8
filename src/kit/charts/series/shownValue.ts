import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { isPlainAmount } from '#core/numbers/amountFormatter';
import { isArray, isDate, isString } from '#core/values/kinds';
import { readAmount } from '#forms/values/numbers/plainAmount';
import type { DataType } from '#workspace/widgets/viewRecords';
import { convertDateToPreferredFrmt } from '../builders/dateLabels';
import { readNumber } from '../readNumber';

/** Writes two decimals, and pairs of digits before the last three: 12,34,567.00. */
const amounts = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** Takes a plain number, or one with the user's separators. Anything else gives null. */
export function readFigure(given: unknown): number | null {
  const plain = readNumber(given);
  if (plain !== null || !isString(given)) return plain;
  const amount = readAmount(given);
  return isPlainAmount(amount) ? Number(amount) : null;
}

/** Writes a date in the user's format. A text that is no date stays as it is. */
export function shownDay(value: unknown): unknown {
  if (isDate(value)) return formatDate(value, datePreferences.getDateFormat());
  return isString(value) ? convertDateToPreferredFrmt(value) : value;
}

/** Formats dates and numbers with decimals. All other values are shown as they come. */
export function shownValue(value: unknown, type?: DataType): unknown {
  if (type === 'date') return shownDay(value);
  const figure = type === 'float' ? readFigure(value) : null;
  return figure === null ? value : amounts.format(figure);
}

export const shownValues = (values: unknown, type?: DataType): unknown =>
  isArray(values) ? values.map((value) => shownValue(value, type)) : shownValue(values, type);
