import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import type { View } from './view';

/** A saved view keeps this of each column. */
export interface ColumnState {
  _id: string;
  /** Names the field of the records. */
  _dataindex: string;
  /** Counts from 1. */
  _position: number | string;
  _hidden: 'Y' | 'N';
}

/** Says how the user has arranged a list. */
export interface ListState {
  sortInfo?: unknown;
  headerArrayContent?: ColumnState[];
  /** Holds the active filters, as they are saved. */
  saveAsColFilters?: unknown[];
}

/** Code outside a binding uses these operations of a list, and none of its inner members. */
export interface ListView extends View {
  refresh(fields?: RequestParams): void;
  sortColumn(columnId: string, direction: 'ASC' | 'DESC'): void;
  /** Counts from 1. */
  getCurrentPage(): number;
  /**
   * Does what the link to a page does. Returns false for a page that the list does not have, and while
   * the list is loading. Lists that grow have no such links.
   */
  turnTo?(page: number): boolean;
  /** Returns the records on the screen. */
  getRecords(): StoreRecord[];
  getListState(): ListState;
  getSelectedData(): unknown;
  getModifiedData(): unknown;
}

export const isListView = (view?: object): view is ListView =>
  view !== undefined && 'getCurrentPage' in view;
