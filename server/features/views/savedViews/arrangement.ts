import type { View } from '../../../builders/widgets';

/** A filter in the metadata of a view. The values are a text and two dates. */
export interface SavedFilter {
  FLD_COLUMN_ID: string;
  FLD_FILTER_TYPE: string;
  FLD_FILTER_VALUES: string[];
  /** A number of days or months. */
  _VALUE_PERIOD?: string;
}

/** A user's arrangement of a list. Missing members are those of the system's view. */
export interface Arrangement {
  /** The columns in their order on the screen. */
  columns?: { id: string; isShown: boolean }[];
  /** The ids of the columns that group the records, the outermost first. */
  grouping?: string[];
  filters?: SavedFilter[];
  /** The ids of the groups of accounts in the list. */
  accountGroups?: string[];
  /** Without a field the list is not sorted. */
  sort?: { field: string; direction: string };
}

export interface Column {
  FLD_COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
  FLD_VISIBLE_IND?: string;
  FLD_HIDDEN_IND?: string;
}

export const columnsOf = (view: View) => (view.FLD_COLUMN_LIST || []) as Column[];

/** Columns that were added to the view later follow after the others. */
function arrangeColumns(columns: Column[], states: Required<Arrangement>['columns']): Column[] {
  const indexIn = ({ FLD_COLUMN_ID }: Column) => {
    const index = states.findIndex(({ id }) => id === FLD_COLUMN_ID);
    return index < 0 ? states.length : index;
  };
  return [...columns]
    .sort((one, other) => indexIn(one) - indexIn(other))
    .map((column) => {
      const state = states[indexIn(column)];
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
  const index = grouping.indexOf(id);
  return {
    FLD_GROUPED_IND: index < 0 ? 'N' : 'Y',
    FLD_POS_IN_GROUP: index < 0 ? '' : String(index + 1),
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
