import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import type { View } from './view';

/** What a saved view stores of each column. */
export interface ColumnState {
  _id: string;
  /** The field of the records. */
  _dataindex: string;
  /** Counts from 1. */
  _position: number | string;
  _hidden: 'Y' | 'N';
}

/** How the user has arranged a list. */
export interface ListState {
  sortInfo?: unknown;
  headerArrayContent?: ColumnState[];
  /** The active filters, in the form in which they are saved. */
  saveAsColFilters?: unknown[];
}

/** The operations of a list for code outside a binding, which must not use other members. */
export interface ListView extends View {
  refresh(fields?: RequestParams): void;
  sortColumn(columnId: string, direction: 'ASC' | 'DESC'): void;
  /** Counts from 1. */
  getCurrentPage(): number;
  /**
   * Does the same as the link to a page. Returns false if the list does not have the page, or is
   * loading. Lists that grow have no such links.
   */
  turnTo?(page: number): boolean;
  /** Returns the records on the screen. */
  getRecords(): StoreRecord[];
  getListState(): ListState;
  /** Applies a filter that the user has typed and not applied yet, and goes on unless that filter is refused. */
  finishFilter?(goOn: () => void): void;
  getSelectedData(): unknown;
  getModifiedData(): unknown;
}

export const isListView = (view?: object): view is ListView =>
  view !== undefined && 'getCurrentPage' in view;
