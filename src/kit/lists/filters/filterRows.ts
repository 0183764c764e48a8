import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { listColumns } from '../columns';
import { comparisonOf, constraintOf, constraintText, searchTypeOf } from './constraints';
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

const textTypes = ['contains', 'strEquals'];

/** A flag needs no value, so there is also a choice that leaves the column alone. */
function conditionsFor(dataType: string): SearchType[] {
  const types = searchTypesOf(dataType);
  if (dataType === 'boolcheck') return [{ key: '', display_name: '--' }, ...types];
  if (types.length > 0) return types;
  return textTypes.map((key) => ({ key, display_name: constraintText(constraintOf(key)) || key }));
}

/** Returns the columns of a view by which the user can filter. Some kinds of data have no filter. */
export function filterRows(md: WidgetMetadata): FilterRow[] {
  const { filterTypeMap } = new ListFilters();
  const bundleKey = md.getViewMD()?.FLD_BUNDLE_KEY;
  return listColumns(md)
    .filter(({ FLD_FILTER_ENABLE_IND }) => FLD_FILTER_ENABLE_IND === 'Y')
    .map(({ FLD_COLUMN_ID, FLD_COLUMN_DISPLAY_NAME_KEY: name, FLD_DATA_TYPE = 'string' }) => ({
      column: FLD_COLUMN_ID,
      // The columns of charts have names in place of keys.
      heading: plainText(VRB.getBundleValue(bundleKey, `LBL_${name}`)) || name || FLD_COLUMN_ID,
      dataType: FLD_DATA_TYPE,
    }))
    .filter(({ dataType }) => Object.hasOwn(filterTypeMap, dataType))
    .map((row) => ({ ...row, searchTypes: conditionsFor(row.dataType) }));
}

/** Returns what a condition compares with: a text, one date or two, or nothing. */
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

/** Returns the condition of a filter in force, or undefined when the row doesn't offer it. */
export function conditionOf(row: FilterRow, filter: ColumnFilter): string | undefined {
  const key =
    row.dataType === 'boolcheck' ? `bool_${filter._VALUE_TXT}` : searchTypeOf(filter._CONSTRAINT);
  return row.searchTypes.find((type) => type.key === key)?.key;
}
