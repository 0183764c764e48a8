import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { isListView } from '#workspace/contract/listView';
import type { View } from '#workspace/contract/view';
import { applyFilterParams, type SavedListFilter } from './applyFilterParams';
import { applyDynamicFilter } from './filterFields';

/** The members of `vq.zav` that keep a list's state while the user is away from it. */
export interface StateHolders {
  filters: string;
  /** Undefined for a list that shows all its records on one page. */
  page?: string;
}

export function saveListState(list: View | undefined, holders: StateHolders): void {
  if (!isListView(list)) return;
  vq.zav[holders.filters] = list.getListState().saveAsColFilters;
  if (holders.page) vq.zav[holders.page] = list.getCurrentPage();
}

/** Lets the list begin anew, as if the user had not been away. */
export function forgetListState({ filters, page }: StateHolders): void {
  vq.zav[filters] = undefined;
  if (page) vq.zav[page] = undefined;
}

const savedIn = (holder?: string): unknown => holder && vq.zav[holder];

/** Moves the saved state into a request, because the list keeps it from then on. */
export function restoreListState(params: RequestParams, holders: StateHolders): void {
  const filters = savedIn(holders.filters) as SavedListFilter[] | undefined;
  const page = savedIn(holders.page) as number | undefined;
  const { applyFilters, filterArr } = applyFilterParams(filters, params, page);
  if (applyFilters) applyDynamicFilter(params, filterArr);
  forgetListState(holders);
}
