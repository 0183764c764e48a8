/*
 * Describes a report definition and turns one into a table of texts. `tableOf` takes the rows of
 * the source, keeps those that pass every filter, sorts them and cuts them down to the chosen
 * columns. Filters and sorting share `compare`, so a column's type has the same meaning in both.
 */
import type { Order } from '../orders/records/order';
import type { Column, Row, SystemReport } from './systemReports';

export interface Filter {
  FILTERCOLUMN_TO_DISP: string;
  FILTERCOLUMN: string;
  FILTERCRITERIA: string;
  FILTER_CRIT_TO_DISP: string;
  /**
   * The text `null` means that no value was given; a range of dates holds two days with a comma
   * between them.
   */
  DATA: string;
}

/** The values of the definition form that the server stores. */
export interface Definition {
  REPORT_NAME: string;
  REPORT_FORMAT: string;
  REPORT_SELECTED_COLS: string[];
  REPORT_SORT_BY_COLS: string[];
  REPORT_SEND_MAIL: string[];
  REPORT_FILTER_LIST: Filter[];
}

export const maxSortColumns = 2;

/** Returns a definition with all columns of a system report, and without filters. */
export const plainDefinition = (source: SystemReport, own?: Partial<Definition>): Definition => ({
  REPORT_NAME: source.name,
  REPORT_FORMAT: 'PDF',
  REPORT_SELECTED_COLS: source.columns.map(({ ID }) => ID),
  REPORT_SORT_BY_COLS: [],
  REPORT_SEND_MAIL: ['INBOX'],
  REPORT_FILTER_LIST: [],
  ...own,
});

/**
 * Turns `05/01/2026` into `20260105`, so that text order is date order. Days and months need two
 * digits for this.
 */
export const sortableDay = (day: string) => day.split('/').reverse().join('');

function compare({ DATA_TYPE }: Column, one: string, other: string): number {
  // As texts, `10` would come before `9`.
  if (DATA_TYPE === 'float') return Number(one) - Number(other);
  if (DATA_TYPE === 'date') return sortableDay(one).localeCompare(sortableDay(other));
  return one.toLowerCase().localeCompare(other.toLowerCase());
}

/** A filter without a value accepts all rows. With one, it never accepts an empty cell. */
function passes(column: Column, value: string, { FILTERCRITERIA, DATA }: Filter): boolean {
  if (DATA === 'null') return true;
  // Without this, an empty cell would count as 0 in a number column and pass a filter such as `<`
  // 5.
  if (value === '') return false;
  const order = (bound = DATA) => compare(column, value, bound);
  switch (FILTERCRITERIA) {
    case 'contains':
      return value.toLowerCase().includes(DATA.toLowerCase());
    case '<':
    case 'DT_BEFORE':
      return order() < 0;
    case '>':
    case 'DT_AFTER':
      return order() > 0;
    case 'DT_RANGE': {
      const [from, to] = DATA.split(',');
      // Both ends belong to the range: `01/01/2026,31/01/2026` accepts either day.
      return order(from) >= 0 && order(to) <= 0;
    }
    default:
      return order() === 0;
  }
}

/** Returns the names of the chosen columns, followed by the records that the filters accept. */
export function tableOf(source: SystemReport, definition: Definition, orders: Order[]): string[][] {
  // Follows the order of the ids, not that of the source, and skips unknown ids.
  const columnsOf = (ids: string[]) =>
    ids.flatMap((id) => source.columns.filter(({ ID }) => ID === id));
  // If the column is unknown the list is empty and `every` is true, so such a filter accepts all
  // rows.
  const fits = (row: Row, filter: Filter) =>
    columnsOf([filter.FILTERCOLUMN]).every((column) =>
      passes(column, row[column.ID] ?? '', filter),
    );
  // The first column that differs decides, and a later one only breaks ties.
  const inOrder = (one: Row, other: Row) =>
    columnsOf(definition.REPORT_SORT_BY_COLS)
      .map((column) => compare(column, one[column.ID] ?? '', other[column.ID] ?? ''))
      .find(Boolean) ?? 0;
  // `filter` makes a new array, so the sort does not reorder what the source returned.
  const rows = source
    .rowsOf(orders)
    .filter((row) => definition.REPORT_FILTER_LIST.every((filter) => fits(row, filter)))
    .sort(inOrder);
  const shown = columnsOf(definition.REPORT_SELECTED_COLS);
  return [
    shown.map(({ NAME }) => NAME),
    ...rows.map((row) => shown.map(({ ID }) => row[ID] ?? '')),
  ];
}
