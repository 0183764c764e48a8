import type { View } from '../../../builders/widgets';

/** A filter as the metadata of a view keep it. The values are a text and two dates. */
export interface SavedFilter {
  FLD_COLUMN_ID: string;
  FLD_FILTER_TYPE: string;
  FLD_FILTER_VALUES: string[];
  /** Holds a number of days or months. */
  _VALUE_PERIOD?: string;
}

/** Says how a user has arranged a list. What is missing is as in the view of the system. */
export interface Arrangement {
  /** The columns have their order on the screen. */
  columns?: { id: string; isShown: boolean }[];
  /** Holds the ids of the columns that group the records, the outermost first. */
  grouping?: string[];
  filters?: SavedFilter[];
  /** Holds the ids of the groups of accounts that the list covers. */
  accountGroups?: string[];
  /** Without a field the list has no order. */
  sort?: { field: string; direction: string };
}

export interface Column {
  FLD_COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
  FLD_VISIBLE_IND?: string;
  FLD_HIDDEN_IND?: string;
}

export const columnsOf = (view: View) => (view.FLD_COLUMN_LIST || []) as Column[];

/** Columns that came with a later version of the view follow after the others. */
function arrangeColumns(columns: Column[], states: Required<Arrangement>['columns']): Column[] {
  const placeOf = ({ FLD_COLUMN_ID }: Column) => {
    const place = states.findIndex(({ id }) => id === FLD_COLUMN_ID);
    return place < 0 ? states.length : place;
  };
  return [...columns]
    .sort((one, other) => placeOf(one) - placeOf(other))
    .map((column) => {
      const state = states[placeOf(column)];
      return state ? { ...column, FLD_VISIBLE_IND: state.isShown ? 'Y' : 'N' } : column;
    });
}

function sortFields(id: string, { field, direction }: Required<Arrangement>['sort']) {
  const isSorted = id === field;
  return {
    FLD_SORT_POSITION: isSorted ? '1' : '',
    FLD_SORT_ORDER: isSorted ? direction : '',
  };
}

function groupFields(id: string, grouping: string[]) {
  const place = grouping.indexOf(id);
  return {
    FLD_GROUPED_IND: place < 0 ? 'N' : 'Y',
    FLD_POS_IN_GROUP: place < 0 ? '' : String(place + 1),
  };
}

/** Returns the metadata of a view as the user has arranged it. */
export function arrangeView(view: View, arrangement: Arrangement): View {
  const { columns = [], grouping, filters, accountGroups = [], sort } = arrangement;
  const accounts = { FLD_COLUMN_ID: 'ACC_GR_ID', FLD_FILTER_TYPE: 'in' };
  return {
    ...view,
    FLD_COLUMN_LIST: arrangeColumns(columnsOf(view), columns).map((column) => ({
      ...column,
      ...(sort && sortFields(column.FLD_COLUMN_ID, sort)),
      ...(grouping && groupFields(column.FLD_COLUMN_ID, grouping)),
    })),
    ...(grouping && view.FLD_GROUPING_COLUMNS ? { FLD_GROUPING_COLUMNS: grouping } : {}),
    ...(filters && {
      FILTERS: [
        ...(accountGroups.length > 0 ? [{ ...accounts, FLD_FILTER_VALUES: accountGroups }] : []),
        ...filters,
      ],
    }),
  };
}
