import { isSecondTap } from '#core/events/secondTap';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { type PageSizes, pageSizes } from '#kit/lists/paging';
import type { PagingToolbar } from '../../../toolkit/bars/pagingToolbar';
import '../../../toolkit/bars/pagingToolbar';
import { registerType } from '../../../toolkit/base/component';
import type { Button } from '../../../toolkit/buttons/button';
import type { Row } from '../../../toolkit/data/row';
import type { PreparedLoad } from '../../../toolkit/data/store';
import { registerView } from '../../registerView';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import type { GridStore, GridStoreSettings } from '../store/gridStore';

type SimpleLiveGridSettings = ListGridSettings & Partial<PageSizes>;

/** A list whose pages the user turns. It shows the first rows of a page, and the others on demand. */
export class SimpleLiveGrid extends ListGrid {
  declare perPage: number;
  declare initialRecords: number;
  declare bottomBar: PagingToolbar;
  /** The hidden rows of the page on show, by its number. */
  declare bufferCols: Map<number, Row[]>;

  constructor(settings: SimpleLiveGridSettings) {
    super(settings);
  }

  protected override derive(settings: SimpleLiveGridSettings): object {
    const sizes = pageSizes({});
    return {
      ...super.derive(settings),
      ...sizes,
      growsByScrolling: false,
      storesColumns: true,
      viewSettings: { fitting: { spare: 10, isQuiet: true } },
      bbar: {
        xtype: 'pagingtoolbar',
        hidden: true,
        pageSize: settings.perPage ?? sizes.perPage,
        items: [
          { xtype: 'filler' },
          {
            itemId: 'expander',
            iconCls: 'flaticon-expand_down',
            text: frameworkText('LBL_SHOW_ALL_ROWS', 'Show the whole page'),
            hidden: true,
            handler: (_button: Button, event: MouseEvent) => this.press(true, event),
          },
          {
            itemId: 'compressor',
            iconCls: 'flaticon-expand_up',
            text: frameworkText('LBL_SHOW_FIRST_ROWS', 'Show the first rows only'),
            hidden: true,
            handler: (_button: Button, event: MouseEvent) => this.press(false, event),
          },
        ],
      },
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.bufferCols = new Map();
    this.listen(this.bottomBar, 'change', () => this.followPage());
  }

  get currentPage(): number {
    return this.bottomBar.activePage;
  }

  /** A load that names no page, such as that of a filter, begins at the first one. */
  protected override createStore(settings: GridStoreSettings): GridStore {
    const store = super.createStore(settings);
    this.listen(store, 'beforeload', (_store, { params }: PreparedLoad) => {
      params.start ??= 0;
      params.limit ??= this.perPage;
    });
    return store;
  }

  protected override loadAgain(fields?: RequestParams): void {
    this.bottomBar.turnTo(this.currentPage, fields);
  }

  override getCurrentPage(): number {
    return this.currentPage;
  }

  /** Shows each of the two buttons whose argument is "SHOW". */
  showHideBbarButtons(expander: string, compressor: string): void {
    this.button('expander')?.setVisible(expander === 'SHOW');
    this.button('compressor')?.setVisible(compressor === 'SHOW');
  }

  private followPage(): void {
    const { store, bottomBar, currentPage: page, initialRecords, perPage } = this;
    const rows = store.queryBy(() => true);
    const isShortened = initialRecords < perPage && rows.length > initialRecords;
    this.bufferCols = new Map(isShortened ? [[page, rows.slice(initialRecords)]] : []);
    if (isShortened) this.holdBack();
    else this.showHideBbarButtons('HIDE', 'HIDE');
    bottomBar.setVisible(isShortened || store.totalLength > perPage);
  }

  /** Shows all rows or only the first ones. The other button then replaces the one that was pressed. */
  showRows(areAllShown: boolean): void {
    if (!areAllShown) this.holdBack();
    else if (this.bufferCols.has(this.currentPage)) {
      this.store.clearFilter();
      this.showHideBbarButtons('HIDE', 'SHOW');
      // Otherwise the user of a low list would see no change.
      this.view.ensureVisible(this.initialRecords);
    }
    this.button(areAllShown ? 'compressor' : 'expander')?.focus();
  }

  /** Ignores the second click of a double one, which would hit the other button. */
  private press(areAllShown: boolean, event: MouseEvent): void {
    if (!isSecondTap(event)) this.showRows(areAllShown);
  }

  /** Hides the last rows of the page. The store keeps them. */
  private holdBack(): void {
    const held = new Set(this.bufferCols.get(this.currentPage));
    this.store.filterBy((row) => !held.has(row));
    this.showHideBbarButtons('SHOW', 'HIDE');
  }

  private button(name: string): Button | undefined {
    return this.bottomBar.getComponent(name) as Button | undefined;
  }
}

registerType('simplelivegrid', SimpleLiveGrid);
registerView('CLASSIC_GRID', ListViewPanel);
publish('vq.listview.simplelivegrid', SimpleLiveGrid);
