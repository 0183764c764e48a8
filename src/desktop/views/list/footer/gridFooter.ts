import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { FailedLoad } from '#kit/widgets/failedLoad';
import { Label } from '../../../toolkit/bars/label';
import { Toolbar, type ToolbarSettings } from '../../../toolkit/bars/toolbar';
import { Emitter } from '../../../toolkit/base/emitter';
import { Button } from '../../../toolkit/buttons/button';
import type { Grid, GridView } from '../../../toolkit/grid/gridTypes';

export interface GridFooterSettings extends ToolbarSettings {
  /** The grid of the bar, by default its owner. */
  grid?: Grid;
  /** The view of the grid, if only that is given. */
  view?: FollowedView;
  /** True if the bar says which rows are in sight. */
  displayInfo?: boolean;
  refreshButton?: boolean;
  /** The keys of texts of the framework. */
  emptyMsg?: string;
  refreshText?: string;
  loadingMessage?: string;
}

/** A view that a grid has, and that knows it. */
export type FollowedView = GridView & { grid: Grid };

/** Only the lists of widgets have a notice of a failed load. */
type ListedGrid = Grid & { failedLoad?: FailedLoad };

/** The bar below a list. It says which rows are in sight, and can load them again. */
export class GridFooter extends Toolbar {
  declare grid: ListedGrid;
  /** The view that the bar follows. */
  view?: FollowedView;
  displayInfo?: boolean;
  refreshButton?: boolean;
  declare emptyMsg: string;
  declare refreshText: string;
  declare loadingMessage: string;
  /** The text has placeholders for the first row in sight, the last one, and the number of all. */
  declare displayMsg: string;
  /** The button that loads the list again. */
  declare loading: Button;
  declare displayEl: Label;
  /** Holds the listeners to the view and its store. */
  private following?: Emitter;

  constructor(settings?: GridFooterSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      emptyMsg: 'NO_DATA_TO_DISP',
      refreshText: 'REFRESH',
      loadingMessage: 'LOADING',
      displayMsg: `${frameworkText('DISPLAYING')} {0} - {1} ${frameworkText('OF')} {2}`,
    };
  }

  override initComponent(): void {
    this.grid ??= this.view?.grid ?? (this.owner as unknown as ListedGrid);
    this.loading = new Button({
      iconCls: 'flaticon-refresh',
      tip: frameworkText(this.refreshText, 'Refresh'),
      hidden: !this.refreshButton,
      handler: (_button: Button, press: Event) =>
        replaceRows(press, this.grid.element, () => this.onClick('refresh')),
    });
    this.displayEl = new Label({
      text: frameworkText(this.loadingMessage),
      hidden: !this.displayInfo,
    });
    this.items = [this.loading, { xtype: 'filler' }, this.displayEl] as never;
    super.initComponent();
  }

  override initEvents(): void {
    super.initEvents();
    this.bind(this.grid.getView() as FollowedView);
    this.own(() => this.unbind());
  }

  /** Follows this view in place of the one before. */
  bind(view: FollowedView): void {
    this.unbind();
    this.view = view;
    this.grid = view.grid;
    this.following = new Emitter();
    this.follow(this.following);
  }

  /** Stops following a view, which may also be given by its grid. */
  unbind(followed: GridView | Grid | undefined = this.view): void {
    const view = followed && 'getView' in followed ? followed.getView() : followed;
    if (!view || view !== this.view) return;
    this.following?.destroy();
    this.view = undefined;
  }

  /** Shows which rows are in sight. The first row of the list is 0. */
  updateInfo(row: number, visibleRows: number, total: number): void {
    const last = Math.min(row + visibleRows, total);
    // After a failed first load, nobody knows whether there are records.
    const emptyText = this.grid.failedLoad?.isTold ? '' : frameworkText(this.emptyMsg);
    this.displayEl.setText(total > 0 ? format(this.displayMsg, row + 1, last, total) : emptyText);
  }

  enableLoading(): void {
    this.loading.enable();
  }

  disableLoading(): void {
    this.loading.disable();
  }

  onClick(_kind: 'refresh'): void {}

  /** Listens to the grid, its view and its store until the bar follows another one. */
  protected follow(following: Emitter): void {
    const store = this.grid.getStore();
    following.listen(store, 'loadstart', () => this.disableLoading());
    for (const event of ['load', 'loadexception']) {
      following.listen(store, event, () => this.enableLoading());
    }
  }
}
