import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { ownGlobal } from '#core/values/ownGlobal';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Component } from '../../toolkit/base/component';
import type { Container, Item } from '../../toolkit/base/container';
import type { Row } from '../../toolkit/data/row';
import type { GridSelection } from '../../toolkit/grid/gridTypes';
import { Panel } from '../../toolkit/panel/panel';
import { getLayoutId, layoutIdOf } from '../../workspaces/layouts';
import { widgetContainerOf } from '../../workspaces/widgetContainerOf';
import type { ViewSlot } from '../header/headerTypes';
import type { MultiView } from './multiViewTypes';

const panelName = 'content-panel';

/** A request to show the apps of a record in another widget. */
export interface RecordAppsRequest {
  /** The widget that shows the record. */
  scope: MultiView;
  record: unknown;
  /** The id of the other widget. */
  appId: string;
  title: string;
}

interface RecordMenus {
  /** On the phone, lists open the menus of their records themselves. */
  getContextMenu?(widget: unknown, record: unknown, event?: Event): void;
  getContextAsAppItems(bundle: unknown, record: unknown, source: MultiView): Item[] | undefined;
}

declare global {
  var WUXCONTEXTMENU: RecordMenus | undefined;
}

/** Makes the panel with the apps of a record. `loadContextApp` reads the record and its grid from the panel. */
export function createContentPanel(
  bundle: unknown,
  record: unknown,
  source: MultiView,
  { itemId, LAYOUT_ID = '' }: MultiView,
): Panel {
  const settings = {
    name: panelName,
    itemId: `${source.mvh?.getSelectedViewId()}_${panelName}`,
    record,
    gridId: source,
    hidden: true,
    header: false,
    autoWidth: true,
    autoScroll: true,
    bodyCls: 'x-content-panel',
    height: Number(workspaceMetadata.getWidgetHtInPixels(itemId, LAYOUT_ID)) || undefined,
    layout: 'table',
    layoutConfig: { columns: workspaceMetadata.getNumberOfApps(itemId, LAYOUT_ID) },
    items: ownGlobal('WUXCONTEXTMENU')?.getContextAsAppItems(bundle, record, source) ?? [],
  };
  return new Panel(settings);
}

function removeApps(slot: Container): void {
  for (const old of slot.find('name', panelName)) old.destroy();
}

interface SelectingView extends Component {
  getSelectionModel?(): GridSelection;
}

const listOf = ({ mvh }: MultiView) => mvh?.getGridCmp() as SelectingView | undefined;

/** Says whether the widget's list marks the record, which tells the user what the record's apps act on. */
export const isMarked = (source: MultiView | undefined, record: unknown): boolean =>
  (source && listOf(source))?.getSelectionModel?.().isSelected(record as Row) === true;

/**
 * The apps of a record that a list marks end when the user selects another one or closes the list, and the widget shows
 * its view again. A transaction that was started on them stays.
 */
function endWithMark(apps: Panel, slot: ViewSlot, { scope, record }: RecordAppsRequest): void {
  const list = listOf(scope);
  const selection = list?.getSelectionModel?.();
  if (!list || !selection || !isMarked(scope, record)) return;
  const end = () => {
    const { hidden } = apps;
    apps.destroy();
    if (!hidden) slot.items[0]?.show();
    slot.doLayout();
  };
  apps.listen(selection, 'selectionchange', () => isMarked(scope, record) || end());
  apps.listen(list, 'destroy', end);
}

/** Shows the apps of a record in place of another widget's view. */
export function showRecordApps(request: RecordAppsRequest): void {
  const { scope: source, record, appId, title } = request;
  const directory = widgetContainerOf(layoutIdOf(source))?.appMVRegistry;
  const appWidget = directory?.getWidget(appId) as MultiView | undefined;
  const slot = appWidget?.getCurrentViewObj();
  if (!appWidget || !slot) return;
  vq.jsutil.doPortalSizing(appWidget);
  removeApps(slot);
  const bundle = VRB.getFWBundle();
  const panel = source.createContentPanel(bundle, record, source, appWidget, title);
  endWithMark(panel, slot, request);
  const show = () => {
    for (const app of panel.items) app.show();
    appWidget.unmask();
    appWidget.findOwner(({ itemId }) => getLayoutId(itemId) !== '')?.unmask();
  };
  slot.activateContainer(panel, appWidget, { isWUXContainer: false, type: 'C', callback: show });
}
