import { RequestFault } from '../../core/transport/requestFault';
import { type Pivot, pivot } from './pivot';
import { sortRecords } from './sortRecords';
import { momentOf, numberOf, textOf } from './values';

interface Filter {
  _constraint: string;
  _field: string;
  _value_txt: string;
}

/** The user's settings for a chart's records. */
export interface Customization {
  _colFilters?: Filter[];
  _sortInfo?: { field: string; direction: string; position: number }[];
  _pivot?: Pivot;
}

export interface ChartColumn {
  FLD_COLUMN_ID: string;
  FLD_Y_SERIES_IND?: string;
}

/** Each operator takes the sign of the comparison between a record's value and the given one. */
const OPERATORS = new Map<string, (sign: number) => boolean>([
  ['=', (sign) => sign === 0],
  ['!=', (sign) => sign !== 0],
  ['<', (sign) => sign < 0],
  ['<=', (sign) => sign <= 0],
  ['>', (sign) => sign > 0],
  ['>=', (sign) => sign >= 0],
]);

/** Compares numbers as numbers, dates as dates, and texts without regard to case. Different kinds give NaN. */
function compare(value: string, asked: string): number {
  for (const read of [numberOf, momentOf]) {
    if (!Number.isNaN(read(value)) || !Number.isNaN(read(asked))) return read(value) - read(asked);
  }
  return value.localeCompare(asked, 'en', { sensitivity: 'accent' });
}

function testOf({ _constraint, _field, _value_txt }: Filter) {
  const holds = OPERATORS.get(_constraint);
  if (!holds) throw new RequestFault(`Unknown constraint "${_constraint}"`);
  return (record: object) =>
    holds(compare(textOf(record[_field as keyof object]), textOf(_value_txt)));
}

export function readCustomization(text = '{}'): Customization {
  try {
    const { _colFilters = [], _sortInfo = [], _pivot } = JSON.parse(text);
    return { _colFilters: [..._colFilters], _sortInfo: [..._sortInfo], _pivot };
  } catch {
    throw new RequestFault('ADDL_FILTERS does not hold the settings of a chart');
  }
}

/** Filters, pivots and then sorts the records of a chart. */
export function customize(
  records: object[],
  columns: ChartColumn[],
  { _colFilters = [], _sortInfo = [], _pivot }: Customization,
): object[] {
  const tests = _colFilters.map(testOf);
  const matching = records.filter((record) => tests.every((holds) => holds(record)));
  const series = columns.filter((column) => column.FLD_Y_SERIES_IND === 'Y');
  const seriesIds = series.map((column) => column.FLD_COLUMN_ID);
  const grouped = _pivot ? pivot(matching, seriesIds, _pivot) : matching;
  // Sorting is stable, so the last sort has the highest priority.
  return [..._sortInfo]
    .sort((one, other) => other.position - one.position)
    .reduce(
      (sorted, { field, direction }) => sortRecords(sorted, field, direction === 'DESC'),
      grouped,
    );
}
