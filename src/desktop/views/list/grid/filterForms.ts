import { isEmpty } from '#core/values/kinds';
import { comparisonOf, isDateConstraint } from '#kit/lists/filters/constraints';
import type { FilterSlot } from '#kit/lists/filters/filterSlots';
import type { SavedFilter } from '#kit/lists/filters/savedFilters';
import type { FilterRow } from '../filters/filterTypes';

/** A filter of the user, as stored states and saved views keep it. Times come from the header's filters. */
export interface FilterState {
  _constraint: unknown;
  _field: unknown;
  _value_date: unknown;
  _value_date2: unknown;
  _value_time: unknown;
  _value_time2: unknown;
  /** Holds the text, or the count of periods. */
  _value_txt: unknown;
}

/** Filters of these types compare with a text or a number alone. */
const textTypes = ['string', 'numeric', 'float'];

const isPeriod = (constraint: unknown): boolean => comparisonOf(constraint) === 'period';

/** The server gets the dates of a row unless its column is known to have none. */
export function slotOf(row: FilterRow, columnType?: string): FilterSlot {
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

export const stateOf = (slot: FilterSlot): FilterState => ({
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

/** Some views keep the dates of a filter without the text before them. */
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
