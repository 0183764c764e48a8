import { VGH } from '#core/registries/globalHandlers';
import { isFunction, isNumber } from '#core/values/kinds';
import type { Row } from '../toolkit/data/row';
import type { Store } from '../toolkit/data/store';
import { currentEvent } from '../toolkit/viewport/currentEvent';
import type { SimpleLiveGrid } from '../views/list/classic/simpleLiveGrid';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { chooseRow, isRegisteredRow } from './chooseRow';
import { contextAppOf } from './contextAppOf';
import { currentLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { offerServices } from './serviceSteps';
import { isViewKnown } from './validity';

/** The user may repeat a load that has failed. */
const isLoaded = (store?: Store): boolean =>
  Boolean(store && !store.isLoading && (store.getCount() || store.reader.lastAnswer));

/** Does what a click on the row does. When the app itself has chosen the row, business code hears of no click. */
function clickRow(grid: SimpleLiveGrid, row: Row, isChosenByApp: boolean): void {
  const store = grid.getStore();
  if (store.indexOf(row) < 0) grid.showRows(true);
  const place = store.indexOf(row);
  grid.getSelectionModel().selectRow(place);
  grid.getView().ensureVisible(place);
  // The list itself may stand further down the page.
  grid.getView().getRow(place)?.scrollIntoView({ block: 'nearest' });
  grid.fireEvent('cellclick', grid, place, 0, currentEvent, ...(isChosenByApp ? [false] : []));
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
  // The two widgets come in any order.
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
