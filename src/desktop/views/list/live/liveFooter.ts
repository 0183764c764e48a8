import { publish } from '#core/registries/publish';
import { registerType } from '../../../toolkit/base/component';
import type { BufferedView } from '../../../toolkit/grid/bufferedView';
import { GridFooter } from '../footer/gridFooter';

/** The bar below a long list, which shows the rows in sight. */
export class LiveFooter extends GridFooter {
  declare view: BufferedView;

  override initEvents(): void {
    super.initEvents();
    this.view = this.grid.getView() as BufferedView;
    const { view } = this;
    const store = this.grid.getStore();
    this.listen(view, 'cursormove', (_view, row: number, count: number, total: number) =>
      this.updateInfo(row, count, total),
    );
    for (const event of ['rowsinserted', 'rowremoved']) {
      this.listen(view, event, () => this.showRange());
    }
    this.listen(store, 'loadexception', () => this.showRange());
    this.listen(view, 'beforebuffer', () => this.disableLoading());
    for (const event of ['buffer', 'bufferfailure']) {
      this.listen(view, event, () => this.enableLoading());
    }
  }

  override onClick(_kind: 'refresh'): void {
    this.view.reset(true);
  }

  private showRange(): void {
    const { rowIndex, shownCount } = this.view;
    this.updateInfo(rowIndex, shownCount, this.grid.getStore().totalLength);
  }
}

registerType('livefooter', LiveFooter);
publish('vq.listview.toolbar', LiveFooter);
