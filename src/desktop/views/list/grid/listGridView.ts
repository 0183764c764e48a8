import { publish } from '#core/registries/publish';
import { TableView } from '../../../toolkit/grid/tableView';
import type { ListGrid } from './listGrid';

/** Draws the records of a widget. */
export class ListGridView extends TableView {
  declare grid: ListGrid;

  /** The store knows in which direction a column is sorted first. */
  override onHeaderClick(column: number): void {
    const { sortable, dataIndex } = this.grid.getColumnModel().columnAt(column) ?? {};
    if (!this.headersOff && sortable && dataIndex) this.grid.store.singleSort(dataIndex);
  }
}

publish('varnel.grid.GridView', ListGridView);
publish('varnel.simplegrid.gridview', ListGridView);
