/*
 * Works out which message and which form field to show for refused values. It has no result for
 * valid ones, so call it only after a refusal.
 */
import { requestDate } from '#core/dates/typedDates';
import { frameworkText } from '#core/texts/frameworkText';
import { comparisonOf, constraintOf } from './constraints';
import type { FilterChoice, FormValue } from './filterObject';

/** Describes what is wrong, and in which field of the form. */
export interface FilterRefusal {
  fieldIndex: number;
  message: string;
}

export function filterRefusal({ searchType }: FilterChoice, values: FormValue[]): FilterRefusal {
  const comparison = comparisonOf(constraintOf(searchType));
  const isDate = comparison === 'date' || comparison === 'range';
  const isAmount = ['equals', 'lesser', 'greater'].includes(searchType);
  const otherKey = isAmount ? 'ERR_INVALID_AMOUNT' : 'ERR_INVALID_FIELD';
  // A range whose first value yields a date is blamed on its second field; if both are wrong, the
  // first is reported.
  const isSecond = comparison === 'range' && requestDate(values[0]?.value) !== '';
  return {
    fieldIndex: isSecond ? 1 : 0,
    message: frameworkText(isDate ? 'ERR_INVALID_DATE' : otherKey),
  };
}
