import { afterPicture } from '#kit/document/page/afterPicture';
import { preferences } from '#metadata/preferences/preferences';
import type { GridRows, RowsSettings } from '../../../toolkit/grid/gridRows';
import { PromptRows } from '../../../toolkit/grid/promptRows';
import type { RowDrawing } from '../../../toolkit/grid/rowDrawing';
import { ListGridView } from '../grid/listGridView';

/** Draws the rows in sight first, and the rest of their page later. */
export class PagingGridView extends ListGridView {
  private height?: number;

  override autoExpand(): void {
    this.height = this.element.offsetHeight;
    super.autoExpand();
  }

  protected override createRows(drawing: RowDrawing, settings: RowsSettings): GridRows {
    return new PromptRows(drawing, {
      ...settings,
      countInSight: () => this.countInSight(),
      later: (step) => afterPicture(this.whileAlive(step)),
    });
  }

  /**
   * Returns the number of rows to draw at once. If the user has scrolled, these are all, since any may be in sight.
   */
  private countInSight(): number {
    const { height, box } = this;
    if (!height || !box.isAtTop) return Number.POSITIVE_INFINITY;
    return Math.ceil(height / Number(preferences.getGridCellHeight()));
  }
}
