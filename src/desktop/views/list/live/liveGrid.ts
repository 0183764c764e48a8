/*
 * Connects a store that holds part of a long list with a view that draws part of it, and reports
 * their progress to business code. `initComponent` creates the view before the base class sets up
 * the rest, and listens to the store afterwards. A load of the list and a change of the row count
 * both end in `tellDrawn`, while requests of the view for further parts pass through
 * `completeRequest`.
 */
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { registerType } from '../../../toolkit/base/component';
import type { BufferRequest } from '../../../toolkit/grid/bufferedView';
import { CheckSelection } from '../../../toolkit/grid/checkSelection';
import { registerView } from '../../registerView';
import { activeState, callHandler } from '../grid/callHandler';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import type { GridStoreSettings } from '../store/gridStore';
import './liveFooter';
import { LiveGridView } from './liveGridView';
import { LiveStore } from './liveStore';

/** A list of any length. It holds and draws only the records around those in sight. */
export class LiveGrid extends ListGrid {
  declare store: LiveStore;
  declare view: LiveGridView;

  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      growsByScrolling: false,
      // This list calls the handlers of business code itself, at other moments than other lists.
      tellsDrawing: false,
      settling: 0,
      bbar: { xtype: 'livefooter', displayInfo: true, refreshButton: true },
    };
  }

  override initComponent(): void {
    // An empty, zero or unreadable limit becomes undefined, so the view never gets 0 or NaN for
    // it. Both values stand after the spread and replace any in `viewSettings`.
    this.view = new LiveGridView({
      ...this.viewSettings,
      nearLimit: Number(systemPreferences.getLiveGridNearLimit()) || undefined,
      rowHeight: Number(preferences.getGridCellHeight()),
    } as object);
    super.initComponent();
    const { store, view, widgetId } = this;
    // The request is taken as the last argument, however many arguments the event passes before
    // it.
    this.listen(view, 'beforebuffer', (...given: unknown[]) =>
      this.completeRequest((given.at(-1) as BufferRequest).params),
    );
    this.listen(store, 'loadstart', () =>
      callHandler(this, VWEC.BEFORE_TEMPLATE_LOAD, widgetId, store, activeState),
    );
    // A failed load counts as an end too, so business code that was told of the start also hears
    // of the end.
    for (const event of ['load', 'loadexception'])
      this.listen(store, event, () => this.tellDrawn());
    this.listen(view, 'rowcountchange', () => this.tellDrawn());
    // Later loads leave the focus alone, since the listener goes after the first one.
    store.on('load', () => this.begin(), this, { single: true });
  }

  protected override createStore(settings: GridStoreSettings): LiveStore {
    return new LiveStore(settings);
  }

  override afterRender(): void {
    this.view.showEmptyText(frameworkText('LOADING'));
    super.afterRender();
  }

  private tellDrawn(): void {
    callHandler(this, VWEC.AFTER_TEMPLATE_LOAD, this.owner?.body, this.store, activeState);
  }

  /** Moves the focus to the first row, unless the user has already moved it elsewhere. */
  private begin(): void {
    // The browser names the body as the active element while nothing has the focus.
    if (document.activeElement === document.body) this.view.focusRow(0);
  }
}

registerType('livegrid', LiveGrid);
registerView('LIST', ListViewPanel);
publish('vq.listview.livegrid', LiveGrid);
publish('vq.livegrid.checkboxSelectionModel', CheckSelection);
