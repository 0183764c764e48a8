import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';

/** Describes the filter that a screen sets on a column of a list. */
export interface FilterDescription {
  FILTER_FIELD: string;
  FILTER_CONSTRAINT: string;
  /** The value is a list for "in", and the first and the last date for "range". */
  FILTER_VALUE: unknown;
  /** Date filters that a list has saved keep their values here. */
  FILTER_VALUE_DATE?: unknown;
  FILTER_VALUE_DATE2?: unknown;
  FILTER_VALUE_PERIOD?: unknown;
  /** Users read this in place of a stored value. */
  FILTER_LABEL?: unknown;
}

const savedParts = ['_VALUE_DATE', '_VALUE_DATE2', '_VALUE_PERIOD', '_LABEL'] as const;

function valueFields({ FILTER_CONSTRAINT, FILTER_VALUE }: FilterDescription, number: number) {
  const text = `FILTER${number}_VALUE_TXT`;
  if (FILTER_CONSTRAINT === 'in') {
    const list = `JSON_FILTER_DATA${number}`;
    return { [list]: encode({ [text]: FILTER_VALUE }), JSON_TO_HASH_MAP_SUPPORT_FLAG: list };
  }
  if (FILTER_CONSTRAINT === 'range' && isArray(FILTER_VALUE)) {
    const [from, to] = FILTER_VALUE;
    return { [`FILTER${number}_VALUE_DATE`]: from, [`FILTER${number}_VALUE_DATE2`]: to };
  }
  return { [text]: FILTER_VALUE };
}

/** Adds the filters to the request of a list. */
export function applyDynamicFilter(
  params: RequestParams,
  filters: FilterDescription[] = [],
): RequestParams {
  if (filters.length === 0) return params;
  Object.assign(params, { IS_FILTER_FORM: true, COLUMN_COUNT: filters.length });
  for (const [position, filter] of filters.entries()) {
    const number = position + 1;
    params[`FILTER${number}_FIELD`] = filter.FILTER_FIELD;
    params[`FILTER${number}_CONSTRAINT`] = filter.FILTER_CONSTRAINT;
    Object.assign(params, valueFields(filter, number));
    for (const part of savedParts) {
      const value = filter[`FILTER${part}`];
      if (value !== undefined) params[`FILTER${number}${part}`] = value;
    }
  }
  return params;
}

Object.assign(globalThis, { createFilterParamFor: applyDynamicFilter });
