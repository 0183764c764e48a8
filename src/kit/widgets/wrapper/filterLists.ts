/** A filter that business code sets on a column. */
export interface ScriptFilter {
  columnId: string;
  filterType: string;
  filterCondition: string;
  value?: unknown;
  dateFrom?: unknown;
  dateTo?: unknown;
}

const valuesOf = (filter: ScriptFilter): object[] => {
  const { filterType, filterCondition, value, dateFrom, dateTo } = filter;
  if (filterType !== 'date' || filterCondition !== 'between') {
    return [{ name: `${filterType}_${filterCondition}`, value }];
  }
  return [
    { name: 'date_from', value: dateFrom },
    { name: 'date_to', value: dateTo },
  ];
};

/** Lists take the columns and what their filter forms would hold, side by side. */
export const filterLists = (filters: ScriptFilter[]): [columns: object[], values: object[][]] => [
  filters.map(({ columnId, filterCondition, filterType }) => ({
    column: columnId,
    searchType: filterCondition,
    xType: filterType,
  })),
  filters.map(valuesOf),
];
