import type { ColumnSettings } from '#kit/charts/customizerState';

export const noFilter = '-1';
export const between = 'BTW';

export const operators = [
  { value: noFilter, label: '--  Select --' },
  { value: '=', label: 'Equals   ==' },
  { value: '!=', label: 'Not equals   !=' },
  { value: '<', label: 'Less than   <' },
  { value: '<=', label: 'Less than equal to   <=' },
  { value: '>', label: 'Greater than   >' },
  { value: '>=', label: 'Greater than equal to   >=' },
  { value: between, label: 'Between' },
];

export interface FilterRow {
  id: string;
  operator: string;
  /** The texts of the row's value boxes. */
  values: string[];
  isAscending: boolean;
}

/** A row always sorts. It filters only when it has an operator and a value. */
export function columnSettings({ id, operator, values, isAscending }: FilterRow): ColumnSettings {
  const sort = { ID: id, SO: isAscending ? 'ASC' : 'DESC' } as const;
  const [From = '', To = ''] = values.map((value) => value.trim());
  if (operator === noFilter || From + To === '') return sort;
  return { ...sort, FO: operator, FV: operator === between ? { From, To } : From };
}
