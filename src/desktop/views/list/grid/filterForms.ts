import { isEmpty } from '#core/values/kinds';
import { comparisonOf, isDateConstraint } from '#kit/lists/filters/constraints';
import type { FilterSlot } from '#kit/lists/filters/filterSlots';
import type { SavedFilter } from '#kit/lists/filters/savedFilters';
import type { FilterRow } from '../filters/filterTypes';

/** A filter of the user in the format of stored states and saved views. Times come from the header's filters. */
export interface FilterState {
  _constraint: unknown;
  _field: unknown;
  _value_date: unknown;
  _value_date2: unknown;
  _value_time: unknown;
  _value_time2: unknown;
  /** The text, or the number of periods. */
  _value_txt: unknown;
}

/** The types of filters that use only a text or a number, and no date. */
const textTypes = ['string', 'numeric', 'float'];

const isPeriod = (constraint: unknown): boolean => comparisonOf(constraint) === 'period';

/** Returns a condition in the format of requests. It has dates unless the type of its column is one without. */
export function filterSlotOf(row: FilterRow, columnType?: string): FilterSlot {
  const { FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES } = row;
  const [text = '', first = '', second = ''] = FLD_FILTER_VALUES;
  return {
    _FIELD: FLD_COLUMN_ID,
    _CONSTRAINT: FLD_FILTER_TYPE,
    _VALUE_TXT: text,
    ...(isPeriod(FLD_FILTER_TYPE) && { _VALUE_PERIOD: text }),
    ...(!textTypes.includes(columnType ?? '') && { _VALUE_DATE: first, _VALUE_DATE2: second }),
  };
}

export const filterStateOf = (slot: FilterSlot): FilterState => ({
  _constraint: slot._CONSTRAINT,
  _field: slot._FIELD,
  _value_date: slot._VALUE_DATE,
  _value_date2: slot._VALUE_DATE2,
  _value_time: slot._VALUE_TIME,
  _value_time2: slot._VALUE_TIME2,
  _value_txt: isEmpty(slot._VALUE_PERIOD) ? slot._VALUE_TXT : slot._VALUE_PERIOD,
});

export const rowOfState = (state: FilterState): FilterRow => ({
  FLD_COLUMN_ID: String(state._field),
  FLD_FILTER_TYPE: String(state._constraint),
  FLD_FILTER_VALUES: [state._value_txt, state._value_date ?? '', state._value_date2 ?? ''],
});

/** Returns the condition of a saved filter. Some views have its dates without the text before them. */
export function rowOfSaved(saved: SavedFilter): FilterRow {
  const { FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES: values = [], _VALUE_PERIOD } = saved;
  const isDate = isDateConstraint(FLD_FILTER_TYPE) && !isPeriod(FLD_FILTER_TYPE);
  const complete = isDate && values.length < 3 ? ['', ...values] : values;
  const [text = '', first = '', second = ''] = complete;
  return {
    FLD_COLUMN_ID,
    FLD_FILTER_TYPE,
    FLD_FILTER_VALUES: [isEmpty(_VALUE_PERIOD) ? text : _VALUE_PERIOD, first, second],
  };
}
