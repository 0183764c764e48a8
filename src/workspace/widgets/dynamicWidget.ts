import { LOGGER } from '#core/log/logger';
import type { ClassFor } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isEmpty, isString } from '#core/values/kinds';
import { loadRecord } from '#metadata/cache/recordLoader';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { DynamicWidgetConfig } from '../contract/widgetFrame';
import { type BaseMetadata, baseMetadataRequest } from './requests';

export interface DynamicWidgetRequest {
  /** The kind of container, which selects the renderer: "CUSTOM", "FORM" or "INLINE". */
  renderTo: string;
  widgetId: string;
  /** With this, the metadata need not be loaded. */
  widgetMd?: BaseMetadata;
  /** The element into which the widget is drawn, or a selector for it. */
  containerPanel?: Element | string;
  /** The id of a container inside a form. */
  containerId?: string;
  renderEle?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  scope?: unknown;
  widgetIdSwitchFrom?: string;
  widgetIdSwitchTo?: string;
  /** The widget that shows the new one, or its id. Without it, the layout's context app does. */
  appWidget?: string | AppWidget;
}

interface AppWidget {
  isDestroyed?: boolean;
  getCurrentViewObj?(): AppView | undefined;
}

interface AppView {
  activateContainer(component: unknown, widget: AppWidget, options: object): void;
}

declare global {
  interface VqCore {
    dynamicWidgetManager: DynamicWidgetManager;
  }
}

/** Screens call this with and without `new`. */
interface DynamicWidgetManager {
  (request: DynamicWidgetRequest): void;
  new (request: DynamicWidgetRequest): object;
}

/** The latest request for each widget that shows others. An earlier one may be answered later. */
const newestInline = new WeakMap<AppWidget, DynamicWidgetRequest>();

/** Shows a widget on demand, outside the widgets of the current layout. */
export function showDynamicWidget(request: DynamicWidgetRequest): void {
  const { renderTo, widgetId, widgetMd, containerPanel } = request;
  const Renderer = VLCR.getCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: renderTo });
  if (!Renderer || isEmpty(widgetId)) return;
  const show = (metadata: BaseMetadata) => render(Renderer, request, metadata);
  const owner = renderTo === 'INLINE' ? appWidgetOf(request) : undefined;
  if (owner) newestInline.set(owner, request);
  if (widgetMd) {
    show(widgetMd);
    return;
  }
  // The user may leave the screen before the metadata arrives. A widget that is drawn after that
  // would never be destroyed.
  const isOnPage = () => isString(containerPanel) || containerPanel?.isConnected;
  const wasOnPage = isOnPage();
  const source = {
    type: 'DYNAMIC_WIDGET_MD',
    id: widgetId,
    waits: { cache: 150 },
    request: baseMetadataRequest(widgetId),
    errors: {
      read: 'Error while fetching data cache of dynamic widget',
      store: 'Error while storing data cache of dynamic widget',
    },
  };
  loadRecord<BaseMetadata>(source, (metadata) => {
    const isWanted = isOnPage() || !wasOnPage;
    const isNewest = !owner || newestInline.get(owner) === request;
    if (isWanted && isNewest) show(metadata);
  });
}

function render(
  Renderer: ClassFor<VqComponents['dynamicWidget']['criteria']>,
  request: DynamicWidgetRequest,
  metadata: BaseMetadata,
): void {
  const component = new Renderer(rendererConfig(request, metadata)).getItem(0);
  if (component) showInAppWidget(component, appWidgetOf(request));
}

function rendererConfig(
  request: DynamicWidgetRequest,
  metadata: BaseMetadata,
): DynamicWidgetConfig {
  const { widgetIdSwitchFrom, widgetIdSwitchTo } = request;
  const height = Number(metadata.WGT_HT_IN_PIXELS);
  return {
    itemId: request.widgetId,
    widgetHeaderInd: metadata.WIDGET_HEADER_IND === 'Y',
    ...(height > 0 && { height }),
    containerId: request.containerId ?? null,
    isContainer: metadata.CONTAINER_FLAG || 'N',
    label: metadata.WGT_DISPLAY_NM ?? '',
    bundleKey: metadata.BUNDLE_KEY ?? '',
    extraParamsHandler: request.extraParamsHandler ?? null,
    extraParams: request.extraParams ?? null,
    scope: request.scope ?? null,
    container: request.containerPanel,
    renderEle: request.renderEle,
    ...(widgetIdSwitchFrom && { widgetIdSwitchFrom }),
    ...(widgetIdSwitchTo && { widgetIdSwitchTo }),
  };
}

/** If several layouts are visible, the workspace knows only the widgets of the first one. */
function findAppWidget(widgetId?: string): AppWidget | undefined {
  const id = widgetId || workspaceMetadata.getContextApp(workspaceMetadata.getCurrentLayoutId());
  const directory = workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.()?.appMVRegistry;
  return directory?.getWidget(id || '') as AppWidget | undefined;
}

const appWidgetOf = ({ appWidget }: DynamicWidgetRequest): AppWidget | undefined =>
  !appWidget || isString(appWidget) ? findAppWidget(appWidget) : appWidget;

function showInAppWidget(component: unknown, appWidget?: AppWidget): void {
  if (!appWidget || appWidget.isDestroyed) {
    LOGGER.info('Invalid app Widget');
    return;
  }
  const options = { isWUXContainer: true, type: 'W' };
  appWidget.getCurrentViewObj?.()?.activateContainer(component, appWidget, options);
}

vq.core.dynamicWidgetManager = showDynamicWidget as DynamicWidgetManager;
