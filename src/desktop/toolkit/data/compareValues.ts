import { isDate, isEmpty, isNumber } from '#core/values/kinds';

const texts = new Intl.Collator();

const isCounted = (value: unknown): value is number | Date => isNumber(value) || isDate(value);

/** Compares numbers and dates by their values, and texts in the order of the user's language. */
export function compareValues(one: unknown, other: unknown): number {
  if (isEmpty(one) || isEmpty(other)) return Number(isEmpty(other)) - Number(isEmpty(one));
  if (isCounted(one) && isCounted(other)) return Number(one) - Number(other);
  return texts.compare(String(one), String(other));
}
