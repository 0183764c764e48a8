import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import type { Customization } from '../customize';
import type { Arrangement, SavedFilter } from './arrangement';

interface ColumnState {
  _dataindex: string;
  _hidden?: string;
  _position?: number | string;
}

/** Phones send the period of a date filter in its own field, and desktops as the text. */
interface FilterState {
  _field: string;
  _constraint: string;
  _value_txt?: unknown;
  _value_date?: unknown;
  _value_date2?: unknown;
  _value_period?: unknown;
}

/** A list or a chart, as the app describes it when the user saves it as a view. */
interface GridState {
  _colProperties?: ColumnState[];
  _colFilters?: FilterState[];
  /** For a chart this is a list. */
  _sortInfo?: { field?: string; direction?: string };
  group?: string;
  isCustomizerData?: string;
}

/** Only charts have the second part, which they get back as it is. */
export interface SavedState {
  arrangement: Arrangement;
  customization?: Customization;
}

const text = (value: unknown): string => String(value ?? '');

function savedFilter({ _field, _constraint, ...values }: FilterState): SavedFilter {
  const count = text(values._value_period) || text(values._value_txt);
  const isPeriod = _constraint.startsWith('LAST_N_');
  return {
    FLD_COLUMN_ID: _field,
    FLD_FILTER_TYPE: _constraint,
    FLD_FILTER_VALUES: [
      isPeriod ? count : text(values._value_txt),
      text(values._value_date),
      text(values._value_date2),
    ],
    ...(isPeriod && { _VALUE_PERIOD: count }),
  };
}

/** Headers above several columns are also in this list, but without an id. */
function columnsIn(states: ColumnState[]): Required<Arrangement>['columns'] {
  const positionOf = ({ _position }: ColumnState) => Number(_position ?? states.length);
  return [...states]
    .sort((one, other) => positionOf(one) - positionOf(other))
    .map(({ _dataindex, _hidden }) => ({ id: _dataindex, isShown: _hidden !== 'Y' }));
}

function read({ _colProperties, _colFilters, _sortInfo, ...others }: GridState): SavedState {
  const columns = _colProperties && { columns: columnsIn(_colProperties) };
  if (others.isCustomizerData === 'Y') {
    return { arrangement: { ...columns }, customization: { _colFilters, _sortInfo } as object };
  }
  const { field, direction = 'ASC' } = _sortInfo ?? {};
  return {
    arrangement: {
      ...columns,
      ...(_colFilters && { filters: _colFilters.map(savedFilter) }),
      ...(field && { sort: { field, direction } }),
      ...(others.group && { grouping: [others.group] }),
    },
  };
}

/** Reads the state in `JSON_DATA`. */
export function savedState({ JSON_DATA = '' }: Fields): SavedState {
  try {
    return read(JSON.parse(JSON_DATA));
  } catch {
    throw new RequestFault('JSON_DATA does not hold a view');
  }
}
