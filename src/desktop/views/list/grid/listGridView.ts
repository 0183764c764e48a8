import { publish } from '#core/registries/publish';
import { TableView } from '../../../toolkit/grid/tableView';
import type { ListGrid } from './listGrid';

/** Sorts by a column. The store decides the first direction. */
export function sortByHeader(view: ListGridView, column: number): void {
  const { sortable, dataIndex } = view.grid.getColumnModel().columnAt(column) ?? {};
  if (!view.headersOff && sortable && dataIndex) view.grid.store.singleSort(dataIndex);
}

/** Draws the records of a widget. */
export class ListGridView extends TableView {
  declare grid: ListGrid;

  override onHeaderClick(column: number): void {
    sortByHeader(this, column);
  }
}

publish('varnel.grid.GridView', ListGridView);
publish('varnel.simplegrid.gridview', ListGridView);
