import { bundleText } from '#core/texts/bundleText';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { listColumns } from '../columns';
import { comparisonOf, constraintOf, constraintText, signOf } from './constraints';
import type { ColumnFilter } from './filterObject';
import { ListFilters, searchTypesOf } from './filterState';
import type { SearchType } from './valueFilter';

/** A column by which the user can filter, with the conditions to choose from. */
export interface FilterRow {
  column: string;
  heading: string;
  dataType: string;
  searchTypes: SearchType[];
}

const conditions = (...keys: string[]): SearchType[] =>
  keys.map((key) => ({ key, display_name: constraintText(constraintOf(key)) || key }));

/** A flag needs no value, so there is also a choice for no filter. */
function conditionsFor(dataType: string): SearchType[] {
  const types = searchTypesOf(dataType);
  if (dataType === 'boolcheck') return [{ key: '', display_name: '--' }, ...types];
  if (!types.length) return conditions('contains', 'strEquals');
  // The headers of a list offer these for amounts, too.
  const isAmount = types.some(({ key }) => key === 'greater');
  return isAmount ? [...types, ...conditions('most', 'least')] : types;
}

/** Returns the columns of a view by which the user can filter. Some kinds of data have no filter. */
export function filterRows(md: WidgetMetadata): FilterRow[] {
  const { filterTypeMap } = new ListFilters();
  const bundleKey = md.getViewMD()?.FLD_BUNDLE_KEY;
  return listColumns(md)
    .filter(({ FLD_FILTER_ENABLE_IND }) => FLD_FILTER_ENABLE_IND === 'Y')
    .map(({ FLD_COLUMN_ID, FLD_COLUMN_DISPLAY_NAME_KEY: name, FLD_DATA_TYPE = 'string' }) => ({
      column: FLD_COLUMN_ID,
      // The columns of charts have names instead of keys.
      heading: bundleText(bundleKey, `LBL_${name}`) || name || FLD_COLUMN_ID,
      dataType: FLD_DATA_TYPE,
    }))
    .filter(({ dataType }) => Object.hasOwn(filterTypeMap, dataType))
    .map((row) => ({ ...row, searchTypes: conditionsFor(row.dataType) }));
}

/**
 * Returns the kinds of values with which a condition compares: a text, one or two dates, or none.
 */
export function valuesOf(searchType: string): ('text' | 'date')[] {
  switch (comparisonOf(constraintOf(searchType))) {
    case 'text':
    case 'period':
      return ['text'];
    case 'date':
      return ['date'];
    case 'range':
      return ['date', 'date'];
    default:
      return [];
  }
}

/** The headers of a list write a flag as a letter. */
const flagWords: Record<string, string | undefined> = { Y: 'true', N: 'false' };

/** Returns the condition of an active filter, or undefined if the row does not offer it. */
export function conditionOf(row: FilterRow, filter: ColumnFilter): string | undefined {
  const text = String(filter._VALUE_TXT ?? '');
  const sign = signOf(filter._CONSTRAINT);
  const isInForce = ({ key }: SearchType) =>
    row.dataType === 'boolcheck'
      ? key === `bool_${flagWords[text] ?? text}`
      : signOf(constraintOf(key)) === sign;
  return row.searchTypes.find(isInForce)?.key;
}
