import { publish } from '#core/registries/publish';
import { afterPicture } from '#kit/document/page/afterPicture';
import { registerType } from '../../../toolkit/base/component';
import type { Emitter } from '../../../toolkit/base/emitter';
import type { ListGrid } from '../grid/listGrid';
import { GridFooter } from './gridFooter';

/** The bar below a list that grows as the user scrolls. */
export class PagingFooter extends GridFooter {
  declare grid: ListGrid;

  protected override follow(following: Emitter): void {
    super.follow(following);
    const { grid } = this;
    const show = () => this.handleReady();
    // Waits for the next picture. By then the browser has laid out the rows, so reading their sizes costs nothing.
    const showLater = () => afterPicture(following.whileAlive(show));
    for (const event of ['refresh', 'rowsinserted', 'rowremoved']) {
      following.listen(grid.view, event, showLater);
    }
    following.listen(grid.store, 'loadexception', showLater);
    following.listen(grid, 'bodyscroll', show);
    following.listen(grid, 'resize', show);
  }

  /** Measures which rows are in sight. */
  handleReady(): void {
    const { view, store } = this.grid;
    const { scrollTop, clientHeight } = view.element;
    const row = view.getRow(0);
    if (!row) {
      // Until the first answer, nobody knows whether there are records.
      if (!store.isLoading) this.updateInfo(0, 0, 0);
      return;
    }
    // The rows of a hidden list have no height.
    if (!row.offsetHeight) return;
    const height = clientHeight - view.header.element.offsetHeight;
    const count = Math.max(Math.floor(height / row.offsetHeight), 1);
    const first = Math.ceil(scrollTop / row.offsetHeight);
    this.updateInfo(first, Math.min(count, store.totalLength), store.totalLength);
  }

  override onClick(_kind: 'refresh'): void {
    this.grid.reload();
  }
}

registerType('pagingfooter', PagingFooter);
publish('varnel.paginggrid.toolbar', PagingFooter);
