import { latestPress } from '#core/events/presses';
import { VGH } from '#core/registries/globalHandlers';
import { isFunction, isNumber } from '#core/values/kinds';
import type { Row } from '../toolkit/data/row';
import type { Store } from '../toolkit/data/store';
import type { SimpleLiveGrid } from '../views/list/classic/simpleLiveGrid';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { chooseRow, isRegisteredRow } from './chooseRow';
import { contextAppOf } from './contextAppOf';
import { currentLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { offerServices } from './serviceSteps';
import { isViewKnown } from './validity';

/** Says whether the store has loaded. After a failure the user may try again. */
const isLoaded = (store?: Store): boolean =>
  Boolean(store && !store.isLoading && (store.getCount() || store.reader.lastAnswer));

/** Selects a row as a click does. If the app has chosen the row, business code isn't told of a click. */
function clickRow(grid: SimpleLiveGrid, row: Row, isChosenByApp: boolean): void {
  const store = grid.getStore();
  if (store.indexOf(row) < 0) grid.showRows(true);
  const index = store.indexOf(row);
  grid.getSelectionModel().selectRow(index);
  grid.getView().ensureVisible(index);
  // The list itself may be further down the page.
  grid.getView().getRow(index)?.scrollIntoView({ block: 'nearest' });
  grid.fireEvent('cellclick', grid, index, 0, latestPress, ...(isChosenByApp ? [false] : []));
}

/** Selects a record in the list of a widget, and goes on to a service for it. */
export function selectRecord(
  widget: MultiView,
  serviceId: string | undefined,
  { recordSelect }: LaunchConfiguration,
): void {
  const launch = currentLaunch();
  const contextApp = contextAppOf(widget.LAYOUT_ID);
  if (!contextApp) {
    launch.destroy();
    return;
  }
  const findGrid = () => widget.find('xtype', 'simplelivegrid')[0] as SimpleLiveGrid | undefined;
  // The two widgets may load in any order.
  const areThere = () => isViewKnown(contextApp) && isLoaded(findGrid()?.getStore());
  launch.waitFor(areThere, () => {
    const grid = findGrid() as SimpleLiveGrid;
    const isChosenByApp = isFunction(recordSelect) || isNumber(recordSelect);
    const registered = VGH.getData(widget.itemId);
    const rows = grid.getStore().queryBy(() => true);
    const row = chooseRow(rows, recordSelect, registered, Boolean(serviceId));
    if (!isChosenByApp && isRegisteredRow(registered)) VGH.registerHandler(widget.itemId, null);
    if (!row) {
      launch.destroy();
      return;
    }
    clickRow(grid, row, isChosenByApp);
    offerServices({ widget, row, contextApp, isChosenByApp, serviceId });
  });
}
