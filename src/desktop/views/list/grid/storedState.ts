/*
 * Gives a list its first currency, filters and order. A stored state replaces the list's own
 * settings altogether; without one, sortConfig and viewFilters apply.
 */
import { isObject } from '#core/values/kinds';
import { stateStore } from '../../../toolkit/state/stateStore';
import { setCurrency, tellCurrency } from './currencyMenu';
import type { GridState } from './gridState';
import type { ListGrid } from './listGrid';

/**
 * Restores the currency, the filters and the order of a stored state before the list is drawn. A stored state is used
 * once.
 */
export function takeStoredState(grid: ListGrid): void {
  const { store, stateId = '', sortConfig, gridFilter, viewFilters } = grid;
  const stored = grid.stateful ? stateStore.get<Partial<GridState>>(stateId) : undefined;
  if (!isObject(stored)) {
    if (sortConfig) store.sortInfo = sortConfig;
    // The copy keeps later changes to the filter's array out of the settings.
    if (gridFilter && viewFilters?.length) gridFilter.gridViewFilters = [...viewFilters];
    return;
  }
  const { _gvOpt, viewTitle }: Partial<GridState> = stored;
  grid.selectedCcy = (_gvOpt?.eqvt_ccy as string | undefined) ?? null;
  setCurrency(grid, grid.selectedCcy);
  grid.updateGridFiltersFromState();
  const { field, direction } = grid._sortInfo ?? {};
  // An order needs both parts. With one missing the store gets none, and sortConfig isn't used
  // instead.
  store.sortInfo = field && direction ? { field, direction } : undefined;
  if (grid.selectedCcy) tellCurrency(grid, grid.selectedCcy);
  if (viewTitle) grid.owner?.mvh?.updateViewTitle(viewTitle);
  // Clearing comes last, after everything above has read the state.
  stateStore.clear(stateId);
}
