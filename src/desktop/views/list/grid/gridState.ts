import { isEmpty } from '#core/values/kinds';
import { countIn, slotsIn } from '#kit/lists/filters/filterSlots';
import type { ColumnState } from '#workspace/contract/listView';
import type { SortInfo } from '../../../toolkit/data/store';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { GridStore } from '../store/gridStore';
import { type FilterState, filterStateOf } from './filterForms';

type SortState = SortInfo & { position?: number };

/** The user's arrangement of a list. Exports and saved views use it. */
export interface GridState {
  /** The currency in which the user reads the amounts. */
  _gvOpt?: { eqvt_ccy: unknown };
  _sortInfo?: SortState;
  _colProperties: ColumnState[];
  _colFilters: FilterState[];
  /** Only set by other code, in a stored state. */
  viewTitle?: string;
}

/** The state of lists that also store their columns, but no currency. */
export interface ColumnsState extends GridState {
  columns: { id: string; width: number; hidden?: boolean; sortable?: true }[];
  sort?: SortState;
  group?: string;
}

export const columnStatesIn = (model: ColumnModel): ColumnState[] =>
  model.columns.map(({ id, hidden, dataIndex = '' }, index) => ({
    _id: id,
    _hidden: hidden ? 'Y' : 'N',
    _dataindex: dataIndex,
    _position: index + 1,
  }));

export function gridState(store: GridStore, model: ColumnModel): GridState {
  const { baseParams, sortInfo } = store;
  const { CURRENCY_CD } = baseParams;
  return {
    ...(!isEmpty(CURRENCY_CD) && { _gvOpt: { eqvt_ccy: CURRENCY_CD } }),
    _sortInfo: sortInfo && { ...sortInfo, position: 1 },
    _colProperties: columnStatesIn(model),
    _colFilters: slotsIn(baseParams).slice(0, countIn(baseParams)).map(filterStateOf),
  };
}

/** Returns the state with the columns. A visible column of fixed width has no `hidden` member. */
export function columnsState(store: GridStore, model: ColumnModel): ColumnsState {
  const { _gvOpt, ...state } = gridState(store, model);
  const { _sortInfo: sort } = state;
  const group = store.getGroupState();
  return {
    columns: model.columns.map(({ id, width, hidden, fixed, sortable }) => ({
      id,
      width,
      ...((hidden || !fixed) && { hidden: Boolean(hidden) }),
      ...(sortable && { sortable }),
    })),
    ...(sort && { sort }),
    ...state,
    ...(group && { group }),
  };
}
