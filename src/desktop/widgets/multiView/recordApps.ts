import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Container, Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import { getLayoutId, layoutIdOf } from '../../workspaces/layouts';
import { widgetContainerOf } from '../../workspaces/widgetContainerOf';
import type { MultiView } from './multiViewTypes';

const panelName = 'content-panel';

/** Names the record whose apps another widget is to show. */
export interface RecordAppsRequest {
  /** Is the widget that shows the record. */
  scope: MultiView;
  record: unknown;
  /** Is the id of the other widget. */
  appId: string;
  title: string;
}

interface RecordMenus {
  /** The phone's lists open the menus of their records themselves. */
  getContextMenu?(widget: unknown, record: unknown, event?: Event): void;
  getContextAsAppItems(bundle: unknown, record: unknown, source: MultiView): Item[] | undefined;
}

declare global {
  var WUXCONTEXTMENU: RecordMenus | undefined;
}

/** `loadContextApp` finds the record and its grid in the panel. */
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
    items: globalThis.WUXCONTEXTMENU?.getContextAsAppItems(bundle, record, source) ?? [],
  };
  return new Panel(settings);
}

function removeApps(place: Container): void {
  for (const old of place.find('name', panelName)) old.destroy();
}

/** Shows what can be done with a record in place of another widget's view. */
export function showRecordApps({ scope: source, record, appId, title }: RecordAppsRequest): void {
  const directory = widgetContainerOf(layoutIdOf(source))?.appMVRegistry;
  const appWidget = directory?.getWidget(appId) as MultiView | undefined;
  const place = appWidget?.getCurrentViewObj();
  if (!appWidget || !place) return;
  vq.jsutil.doPortalSizing(appWidget);
  removeApps(place);
  const bundle = VRB.getFWBundle();
  const panel = source.createContentPanel(bundle, record, source, appWidget, title);
  const show = () => {
    for (const app of panel.items) app.show();
    appWidget.unmask();
    appWidget.findOwner(({ itemId }) => getLayoutId(itemId) !== '')?.unmask();
  };
  place.activateContainer(panel, appWidget, { isWUXContainer: false, type: 'C', callback: show });
}
