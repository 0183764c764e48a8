import type { RequestParams } from '#core/server/requestConfig';
import type { DesktopView, StoreWithRequests } from '../../views/view';

/** Looks after the filters of a grid's columns. */
interface FilterPlugin {
  /** Takes the fields that stay in force. Without any, it forgets them. */
  permanentState(fields?: RequestParams): void;
  /** Removes the fields of earlier filters from those of the store. */
  deleteOldFilters(fields: RequestParams): void;
  clearFilters(): void;
  clearFilterValues(): void;
}

/** The header filters and exports a grid by these. */
export interface FilterableGrid extends DesktopView {
  getStore(): StoreWithRequests & { load?(): unknown };
  /** Adds to a request what the widget wants of it. */
  completeRequest?(fields: RequestParams): void;
  /** Some grids have it under the second name. */
  filters?: FilterPlugin;
  gridFilter?: FilterPlugin;
}

/** Loads the grid, which sends these fields from now on. */
export function loadWith(grid: FilterableGrid, fields: RequestParams): void {
  const store = grid.getStore();
  store.baseParams = Object.assign(store.baseParams ?? {}, fields);
  store.load?.();
}
