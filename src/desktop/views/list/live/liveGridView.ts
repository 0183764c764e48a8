import { BufferedView } from '../../../toolkit/grid/bufferedView';
import { sortByHeader } from '../grid/listGridView';
import type { LiveGrid } from './liveGrid';

/** Draws the records of a widget that are in sight, out of any number. */
export class LiveGridView extends BufferedView {
  declare grid: LiveGrid;

  override onHeaderClick(column: number): void {
    sortByHeader(this, column);
  }
}
