import { VGH } from '#core/registries/globalHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { isFunction, isNumber } from '#core/values/kinds';
import { launchState } from '#kit/layouts/launchState';
import type { AppRecord } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { fillRecordApps } from '../menus/records/fillRecordApps';
import { RecordApp } from '../menus/records/recordApp';
import { type MenuRecord, nodesOf } from '../menus/records/recordViews';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { Row } from '../toolkit/data/row';
import type { Store } from '../toolkit/data/store';
import { currentEvent } from '../toolkit/viewport/currentEvent';
import type { SimpleLiveGrid } from '../views/list/classic/simpleLiveGrid';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { panelIdOf } from '../workspaces/layouts';
import { chooseRow, isRegisteredRow } from './chooseRow';
import { currentLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { isValidView } from './validity';

/** Shows the apps of a record in place of its own view. */
interface AppsPanel extends Container {
  record?: unknown;
}

const period = 300;

/** Business code hears of a click only when it can't become a double click, and may then show the apps itself. */
const handlerTime = 600;

/** A load that has failed may still be repeated by the user. */
const isLoaded = (store?: Store): boolean =>
  Boolean(store && !store.isLoading && (store.getCount() || store.reader.lastAnswer));

/** Widgets that business code draws itself have no views. */
const isViewThere = (widget: MultiView): boolean =>
  !widget.getCurrentViewObj || widget.mvh?.getSelectedViewMd() !== undefined;

function contextAppOf({ LAYOUT_ID = '' }: MultiView): MultiView | undefined {
  const workspace = workspaceMetadata.getCurrentWorkspace() as Container | null;
  const layout = workspace?.find('itemId', panelIdOf(LAYOUT_ID))[0] as Container | undefined;
  const id = workspaceMetadata.getContextApp(LAYOUT_ID);
  return id ? (layout?.find('itemId', id)[0] as MultiView | undefined) : undefined;
}

export function timeGridLoad(
  widget: MultiView,
  serviceId?: string,
  configuration?: LaunchConfiguration,
): void {
  const launch = currentLaunch();
  launch.listen(widget, 'destroy', () => launch.destroy());
  launch.waitFor(
    () => widget.rendered,
    period,
    () => doAppSelection(widget, serviceId, configuration),
  );
}

/** Selects what the launch is for, in the way of the view that the widget shows. */
export function doAppSelection(
  widget: MultiView,
  serviceId?: string,
  configuration: LaunchConfiguration = {},
): void {
  const launch = currentLaunch();
  launch.waitFor(
    () => isViewThere(widget),
    period,
    () => {
      const [isValid, viewType] = isValidView(widget.itemId);
      if (isValid && viewType === 'CLASSIC_GRID') selectRecord(widget, serviceId, configuration);
      else if (isValid && viewType === 'APP' && serviceId) launchIcon(widget, serviceId);
      else launch.destroy();
    },
  );
}

function selectRecord(
  widget: MultiView,
  serviceId: string | undefined,
  { recordSelect }: LaunchConfiguration,
): void {
  const launch = currentLaunch();
  const contextApp = contextAppOf(widget);
  const findGrid = () => widget.find('xtype', 'simplelivegrid')[0] as SimpleLiveGrid | undefined;
  // Both widgets may still be on their way, in any order.
  const areThere = () => contextApp && isViewThere(contextApp) && isLoaded(findGrid()?.getStore());
  if (!contextApp) launch.destroy();
  else
    launch.waitFor(areThere, period, () => {
      const grid = findGrid() as SimpleLiveGrid;
      const registered = VGH.getData(widget.itemId);
      const isChosen = isFunction(recordSelect) || isNumber(recordSelect);
      const rows = grid.getStore().queryBy(() => true);
      const row = chooseRow(rows, recordSelect, registered, Boolean(serviceId));
      if (!isChosen && isRegisteredRow(registered)) VGH.registerHandler(widget.itemId, null);
      if (!row) {
        launch.destroy();
        return;
      }
      clickRow(grid, row, isChosen);
      offerServices(widget, row, contextApp, isChosen, serviceId);
    });
}

/** Does what a click on the row does. A row that the app itself has chosen is no click for business code. */
function clickRow(grid: SimpleLiveGrid, row: Row, isChosen: boolean): void {
  const store = grid.getStore();
  if (store.indexOf(row) < 0) grid.showRows(true);
  const place = store.indexOf(row);
  grid.getSelectionModel().selectRow(place);
  grid.getView().ensureVisible(place);
  grid.fireEvent('cellclick', grid, place, 0, currentEvent, ...(isChosen ? [false] : []));
}

/** Has the context app show what can be done with the record, and runs the service once it is there. */
function offerServices(
  widget: MultiView,
  row: Row,
  contextApp: MultiView,
  isChosen: boolean,
  serviceId?: string,
): void {
  const launch = currentLaunch();
  const viewId = widget.mvh?.getSelectedViewId() ?? '';
  if (!nodesOf(viewId).some(({ context_type }) => context_type === 'APP')) {
    launch.destroy();
    return;
  }
  contextApp.mask(frameworkText('LBL_FORM_CONTAINER_LOADER'));
  launch.own(() => contextApp.unmask());
  const offer = () => {
    (row as MenuRecord).widObj = widget;
    fillRecordApps(widget, row, contextApp.itemId);
  };
  const isLeftToHandler = !isChosen && VWEH.getHandler(widget.itemId, VWEC.CELL_CLICK);
  if (isLeftToHandler) {
    launch.later(handlerTime, () => findServices(contextApp, viewId, row) ?? offer());
  } else offer();
  timeContextAppLoad(serviceId, contextApp, viewId, row);
}

/** The item id of the panel names only the view, so a panel of another record may still be on show. */
function findServices(contextApp: Container, viewId: string, row?: Row): AppsPanel | undefined {
  const panel = contextApp.find('name', 'content-panel')[0] as AppsPanel | undefined;
  const isOfView = panel?.itemId === `${viewId}_content-panel`;
  const isOfRow = !row || [row, row.json, row.data].includes(panel?.record);
  return isOfView && isOfRow ? panel : undefined;
}

/** Runs a service of the record that the context app is about to show. */
export function timeContextAppLoad(
  serviceId: string | undefined,
  contextApp: Container,
  viewId: string,
  row?: Row,
): void {
  const launch = currentLaunch();
  const areThere = () => findServices(contextApp, viewId, row);
  launch.waitFor(areThere, period, () => {
    const service = areThere()?.items.find(({ itemId }) => itemId === serviceId);
    launch.destroy();
    if (service instanceof RecordApp) service.press(currentEvent);
  });
}

interface AppIcon extends Component {
  md: AppRecord;
}

/** Launches an app of an app container, as soon as the context app could show it. */
function launchIcon(widget: MultiView, appId: string): void {
  const launch = currentLaunch();
  const region = () =>
    (widget.find('name', `app-container_${widget.mvh?.getSelectedViewId()}`)[0] as Container)?.find(
      'name',
      'app-container-north',
    )[0] as Container | undefined;
  const contextApp = contextAppOf(widget);
  if (!contextApp) {
    launch.destroy();
    return;
  }
  const areThere = () => region() && contextApp.getCurrentViewObj?.()?.rendered;
  launch.waitFor(areThere, period, () => {
    const icon = region()?.find('itemId', appId)[0] as AppIcon | undefined;
    launch.destroy();
    if (icon) launchState.appClickHandler?.call(icon as never, icon.md);
  });
}
