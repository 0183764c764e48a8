import { requestDate } from '#core/dates/typedDates';
import { frameworkText } from '#core/texts/frameworkText';
import { readAmount } from '#forms/values/numbers/plainAmount';
import type { ColumnSettings } from '#kit/charts/customizerState';
import { isNumeric } from '#kit/lists/cells';

export const noFilter = '-1';
export const between = 'BTW';

/** Returns the operators from which the user can choose, with their names. */
export const filterOperators = () => [
  { value: noFilter, label: frameworkText('LBL_NO_OPERATOR', '--  Select --') },
  { value: '=', label: frameworkText('LBL_OPERATOR_EQUAL', 'Equals   ==') },
  { value: '!=', label: frameworkText('LBL_OPERATOR_UNEQUAL', 'Not equals   !=') },
  { value: '<', label: frameworkText('LBL_OPERATOR_LESS', 'Less than   <') },
  { value: '<=', label: frameworkText('LBL_OPERATOR_AT_MOST', 'Less than equal to   <=') },
  { value: '>', label: frameworkText('LBL_OPERATOR_GREATER', 'Greater than   >') },
  { value: '>=', label: frameworkText('LBL_OPERATOR_AT_LEAST', 'Greater than equal to   >=') },
  { value: between, label: frameworkText('LBL_FILTER_BETWEEN', 'Between') },
];

export interface FilterRow {
  id: string;
  operator: string;
  /** The texts of the row's value boxes. */
  values: string[];
  isAscending: boolean;
  /** The type of the column's values. */
  dataType?: string;
}

/** Amounts and dates are typed in the user's format. A text that is neither stays as it is. */
function plainValue(typed: string, dataType?: string): string {
  const text = typed.trim();
  if (dataType === 'date') return requestDate(text) || text;
  return isNumeric(dataType) ? readAmount(text) : text;
}

/** A row always sorts. It filters only when it has an operator and a value. */
export function columnSettings(row: FilterRow): ColumnSettings {
  const { id, operator, values, isAscending, dataType } = row;
  const sort = { ID: id, SO: isAscending ? 'ASC' : 'DESC' } as const;
  const [From = '', To = ''] = values.map((value) => plainValue(value, dataType));
  if (operator === noFilter || From + To === '') return sort;
  return { ...sort, FO: operator, FV: operator === between ? { From, To } : From };
}
