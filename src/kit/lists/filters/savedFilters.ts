import { isArray } from '#core/values/kinds';
import { isDateConstraint, searchTypeOf } from './constraints';
import type { ColumnFilter } from './filterObject';

/** A filter in the metadata of a view. */
export interface SavedFilter {
  FLD_COLUMN_ID: string;
  FLD_FILTER_TYPE: string;
  /** Holds the first and the second value. Some views have a text before them. */
  FLD_FILTER_VALUES?: unknown[];
  _VALUE_PERIOD?: unknown;
}

/** Such a filter names the groups of accounts of a view. The server applies it by itself. */
export const isForAccountGroups = ({ FLD_COLUMN_ID }: SavedFilter): boolean =>
  FLD_COLUMN_ID === 'ACC_GR_ID';

/** Returns undefined for an unknown constraint. */
export function restoredFilter(saved: SavedFilter): ColumnFilter | undefined {
  const { FLD_COLUMN_ID: _FIELD, FLD_FILTER_TYPE: _CONSTRAINT, _VALUE_PERIOD = '' } = saved;
  const values = isArray(saved.FLD_FILTER_VALUES) ? saved.FLD_FILTER_VALUES : [];
  if (!searchTypeOf(_CONSTRAINT)) return undefined;
  if (!isDateConstraint(_CONSTRAINT)) return { _CONSTRAINT, _FIELD, _VALUE_TXT: values[0] ?? '' };
  const [_VALUE_DATE = '', _VALUE_DATE2 = ''] = values.length > 2 ? values.slice(1) : values;
  return { _CONSTRAINT, _FIELD, _VALUE_DATE, _VALUE_DATE2, _VALUE_TXT: '', _VALUE_PERIOD };
}

/** Saved views, and screens that pass on a list's filters, need the names in lower case. */
export function savedForm(filter: ColumnFilter): Record<string, unknown> {
  const { _VALUE_TIME, _VALUE_TIME2, ...timeless } = filter;
  const members = isDateConstraint(filter._CONSTRAINT) ? timeless : filter;
  return Object.fromEntries(
    Object.entries(members).map(([name, value]) => [name.toLowerCase(), value]),
  );
}
