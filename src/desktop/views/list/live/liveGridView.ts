import { BufferedView } from '../../../toolkit/grid/bufferedView';
import { sortByHeader } from '../grid/listGridView';
import type { LiveGrid } from './liveGrid';

/** Draws the records in sight of a list of any length. */
export class LiveGridView extends BufferedView {
  declare grid: LiveGrid;

  override onHeaderClick(column: number): void {
    sortByHeader(this, column);
  }
}
