import { requestDate } from '#core/dates/typedDates';
import { isNumeric } from '../cells';
import { isAmount } from './amountFilter';
import { comparisonOf } from './constraints';
import type { FilterSlot } from './filterSlots';

export type FilteredType = 'string' | 'float' | 'date';

/** Returns which conditions fit the values of a column. Some kinds of values have none. */
export function filteredType(dataType = 'string'): FilteredType | undefined {
  if (isNumeric(dataType)) return 'float';
  if (dataType === 'date') return 'date';
  return ['string', 'numstr'].includes(dataType) ? 'string' : undefined;
}

/** The filter that a user asks for: one condition on one column. */
export interface SingleFilter {
  column: string;
  xType: FilteredType;
  /** The constraint for the server. */
  searchType: string;
  /** The texts that the user has typed. Only a range has two. */
  values: string[];
}

/** Returns undefined for a text with which the constraint cannot compare. */
function comparedDates(searchType: string, [first = '', second = '']: string[]) {
  switch (comparisonOf(searchType)) {
    case 'nothing':
      return { date: '' };
    case 'period':
      return /^\d+$/.test(first) ? { date: first, period: first } : undefined;
    case 'range': {
      const [date, date2] = [requestDate(first), requestDate(second)];
      return date && date2 ? { date, date2 } : undefined;
    }
    default: {
      const date = requestDate(first);
      return date ? { date } : undefined;
    }
  }
}

/**
 * Returns the fields of a filter without their number. Returns none if the user has typed nothing,
 * and undefined if the text cannot be read.
 */
export function singleFilter(filter: SingleFilter): FilterSlot | undefined {
  const { column, xType, searchType } = filter;
  const values = filter.values.map((value) => value.trim());
  if (comparisonOf(searchType) !== 'nothing' && !values.some(Boolean)) return {};
  const condition = { _CONSTRAINT: searchType, _FIELD: column };
  if (xType !== 'date') {
    const [text = ''] = values;
    if (xType === 'float' && !isAmount(text)) return undefined;
    return { ...condition, _VALUE_TXT: text };
  }
  const dates = comparedDates(searchType, values);
  return (
    dates && {
      ...condition,
      _VALUE_TXT: '',
      _VALUE_DATE: dates.date,
      _VALUE_DATE2: dates.date2 ?? '',
      _VALUE_PERIOD: dates.period ?? '',
      _VALUE_TIME: dates.date,
      _VALUE_TIME2: 'select',
    }
  );
}
