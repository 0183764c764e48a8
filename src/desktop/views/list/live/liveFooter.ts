/*
 * Keeps the range of rows shown in the bar in step with a buffered view. Scrolling brings the
 * numbers along with its event, while other changes make the bar read them from the view and the
 * store. Loading is disabled from the start of a buffer request until it succeeds or fails.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../../toolkit/base/component';
import type { Emitter } from '../../../toolkit/base/emitter';
import type { BufferedView } from '../../../toolkit/grid/bufferedView';
import { GridFooter } from '../footer/gridFooter';

/** The bar below a long list, which shows the rows in sight. */
export class LiveFooter extends GridFooter {
  protected override follow(following: Emitter): void {
    super.follow(following);
    const view = this.grid.getView();
    // The total comes with the event too, so nothing is read back while the user scrolls.
    following.listen(view, 'cursormove', (_view, row: number, count: number, total: number) =>
      this.updateInfo(row, count, total),
    );
    const showRange = () => this.showRange();
    for (const event of ['rowsinserted', 'rowremoved']) following.listen(view, event, showRange);
    following.listen(this.grid.getStore(), 'loadexception', showRange);
    following.listen(view, 'beforebuffer', () => this.disableLoading());
    for (const event of ['buffer', 'bufferfailure']) {
      following.listen(view, event, () => this.enableLoading());
    }
  }

  override onClick(_kind: 'refresh'): void {
    // A refresh also takes the list back to its first row.
    this.bufferedView.reset(true);
  }

  private get bufferedView(): BufferedView {
    // The cast isn't checked, so the grid must have a buffered view.
    return this.grid.getView() as BufferedView;
  }

  private showRange(): void {
    const { rowIndex, shownCount } = this.bufferedView;
    this.updateInfo(rowIndex, shownCount, this.grid.getStore().totalLength);
  }
}

registerType('livefooter', LiveFooter);
publish('vq.listview.toolbar', LiveFooter);
