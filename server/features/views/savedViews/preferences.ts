import type { View } from '../../../builders/widgets';
import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { type Arrangement, type Column, columnsOf, type SavedFilter } from './arrangement';

/** The fields of the window for preferences, which has a row for each of two filters. */
const filterRows = [
  {
    column: 'FILTER1_COMBO_PREF_FILTER',
    constraint: 'CONSTRAINT1_COM_PREF_FILTER',
    values: ['FILTER_TEXT1_PREF_FILTER', 'FILTER_DATE1_PREF_FILTER', 'FILTER_DATE2_PREF_FILTER'],
  },
  {
    column: 'FILTER2_COMBO_PREF_FILTER',
    constraint: 'CONSTRAINT2_COM_PREF_FILTER',
    values: ['FILTER2_TEXT1_PREF_FILTER', 'FILTER2_DATE1_PREF_FILTER', 'FILTER2_DATE2_PREF_FILTER'],
  },
];

/** The user's settings in the window. */
export interface Preferences {
  name: string;
  isDefault: boolean;
  arrangement: Arrangement;
}

/** Returns the name of a column in the window, which is the key of its label. */
const keyOf = ({ FLD_COLUMN_ID, FLD_COLUMN_DISPLAY_NAME_KEY }: Column): string =>
  FLD_COLUMN_DISPLAY_NAME_KEY || FLD_COLUMN_ID;

/** Returns whether the window has a box for the column. */
const hasBox = (column: Column): boolean =>
  column.FLD_HIDDEN_IND !== 'Y' && keyOf(column) !== 'CONTEXT';

/** Puts the listed columns into this order. All others keep their positions. */
function inOrder(columns: Column[], keys: string[]): Column[] {
  const moved = keys.flatMap((key) => columns.find((column) => keyOf(column) === key) ?? []);
  const next = moved.values();
  return columns.map((column) => (moved.includes(column) ? (next.next().value ?? column) : column));
}

/** Reads the settings in `JSON_DATA`, which the user has made for this view. */
export function preferencesIn(fields: Fields, view: View): Preferences {
  const settings = objectInField(fields, 'JSON_DATA');
  const textOf = (name: string) => String(settings[name] ?? '').trim();
  const listOf = (name: string) => textOf(name).split(',').filter(Boolean);
  const columns = columnsOf(view);
  const idOf = (key: string) =>
    columns.find((column) => keyOf(column) === key)?.FLD_COLUMN_ID ?? key;
  const checked = listOf('COLUMNS_GROUP');
  const filters = filterRows.flatMap(({ column, constraint, values }): SavedFilter[] =>
    textOf(column)
      ? [
          {
            FLD_COLUMN_ID: idOf(textOf(column)),
            FLD_FILTER_TYPE: textOf(constraint),
            FLD_FILTER_VALUES: values.map(textOf),
          },
        ]
      : [],
  );
  const others = ((view.FILTERS || []) as SavedFilter[])
    .filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== 'ACC_GR_ID')
    .slice(filterRows.length);
  return {
    name: textOf('VIEW_NAME'),
    isDefault: textOf('IS_DEFAULT_VIEW') === 'Y',
    arrangement: {
      columns: inOrder(columns, listOf('MULTI_SELECT')).map((column) => ({
        id: column.FLD_COLUMN_ID,
        isShown: hasBox(column) ? checked.includes(keyOf(column)) : column.FLD_VISIBLE_IND !== 'N',
      })),
      grouping: listOf('GROUP_BY').map(idOf),
      accountGroups: listOf('ACCOUNT_GRP'),
      // The window can't show further filters, so they stay as they are.
      filters: [...filters, ...others],
      sort: { field: idOf(textOf('SORT_FLD_PREF')), direction: textOf('SORT_DIREC_PREF') || 'ASC' },
    },
  };
}
