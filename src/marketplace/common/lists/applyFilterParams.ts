import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import type { FilterDescription } from './filterFields';

/** A list returns each of its filters in this form. */
export interface SavedListFilter {
  _field: string;
  _constraint: string;
  _value_txt?: unknown;
  _value_date?: unknown;
  _value_date2?: unknown;
  _value_period?: unknown;
  /** Users read this in place of a stored value. */
  _badge_label?: unknown;
}

const describe = (saved: SavedListFilter): FilterDescription => ({
  FILTER_FIELD: saved._field,
  FILTER_CONSTRAINT: saved._constraint,
  FILTER_VALUE: saved._value_txt,
  ...(!isEmpty(saved._value_date) && { FILTER_VALUE_DATE: saved._value_date }),
  ...(!isEmpty(saved._value_date2) && { FILTER_VALUE_DATE2: saved._value_date2 }),
  ...(!isEmpty(saved._value_period) && { FILTER_VALUE_PERIOD: saved._value_period }),
  ...(!isEmpty(saved._badge_label) && { FILTER_LABEL: saved._badge_label }),
});

/** Adds a list's saved filters and page to its request, and returns the request. */
export function applyFilterParams(
  filters: SavedListFilter[] | undefined,
  params: RequestParams,
  page?: number,
): RequestParams & { filterArr?: FilterDescription[] } {
  const filterArr = (filters ?? []).map(describe);
  const hasFilters = filterArr.length > 0;
  return Object.assign(params, {
    applyFilters: hasFilters,
    showFilterBadge: hasFilters,
    ...(page && { currentPage: page }),
    ...(hasFilters && { filterArr }),
  });
}

Object.assign(globalThis, { applyFilterParams });
