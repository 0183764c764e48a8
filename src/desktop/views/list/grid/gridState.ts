import type { ColumnState } from '#workspace/contract/listView';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { GridStore } from '../store/gridStore';

/** Says how the user has arranged a list. Exports and saved views take it from here. */
export interface GridState {
  /** Names the currency in which the user reads the amounts. */
  _gvOpt?: { eqvt_ccy: unknown };
  _sortInfo?: { field: string; direction: string; position: number };
  _colProperties: ColumnState[];
}

export const columnStatesIn = (model: ColumnModel): ColumnState[] =>
  model.columns.map(({ id, hidden, dataIndex = '' }, place) => ({
    _id: id,
    _hidden: hidden ? 'Y' : 'N',
    _dataindex: dataIndex,
    _position: place + 1,
  }));

export function gridState({ baseParams, sortInfo }: GridStore, model: ColumnModel): GridState {
  const { CURRENCY_CD } = baseParams;
  return {
    ...(CURRENCY_CD !== undefined && { _gvOpt: { eqvt_ccy: CURRENCY_CD } }),
    _sortInfo: sortInfo && { ...sortInfo, position: 1 },
    _colProperties: columnStatesIn(model),
  };
}
