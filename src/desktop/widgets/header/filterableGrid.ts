import type { RequestParams } from '#core/server/requestConfig';
import type { DesktopView, StoreWithRequests } from '../../views/view';

/** The plug-in for the filters of a grid's columns. */
interface FilterPlugin {
  /** Stores the fields of the filters that apply. Without any, it drops them. */
  permanentState(fields?: RequestParams): void;
  /** Removes the fields of earlier filters from those of the store. */
  deleteOldFilters(fields: RequestParams): void;
  clearFilters(): void;
  clearFilterValues(): void;
}

/** The members of a grid by which the header filters and exports it. */
export interface FilterableGrid extends DesktopView {
  getStore(): StoreWithRequests & { load?(): unknown };
  /** Adds the widget's fields to a request. */
  completeRequest?(fields: RequestParams): void;
  /** Some grids have the plug-in under the second name. */
  filters?: FilterPlugin;
  gridFilter?: FilterPlugin;
}

/** Loads the grid with these fields, which it sends from now on. */
export function loadWith(grid: FilterableGrid, fields: RequestParams): void {
  const store = grid.getStore();
  store.baseParams = Object.assign(store.baseParams ?? {}, fields);
  store.load?.();
}
