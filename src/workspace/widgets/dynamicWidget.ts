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
  /** Names the kind of place, which selects the renderer: "CUSTOM", "FORM" or "INLINE". */
  renderTo: string;
  widgetId: string;
  /** Spares the look-up. */
  widgetMd?: BaseMetadata;
  /** The element or selector to draw into. */
  containerPanel?: Element | string;
  /** Names a container inside a form. */
  containerId?: string;
  renderEle?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  scope?: unknown;
  widgetIdSwitchFrom?: string;
  widgetIdSwitchTo?: string;
  /** The widget that shows the new one, or its id; without it the layout's context app. */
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

/** Screens write the call with and without `new`. */
interface DynamicWidgetManager {
  (request: DynamicWidgetRequest): void;
  new (request: DynamicWidgetRequest): object;
}

/** Holds the newest request for the place of each widget. An earlier one may be answered after it. */
const newestInline = new WeakMap<AppWidget, DynamicWidgetRequest>();

/** Places a widget on demand, outside the widgets of the current layout. */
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
  // The user may leave the place before the metadata comes. Nothing would end a widget that is drawn there.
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
    const hasPlace = isOnPage() || !wasOnPage;
    const isNewest = !owner || newestInline.get(owner) === request;
    if (hasPlace && isNewest) show(metadata);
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

/** Only the first of several layouts on show has a directory that the workspace knows. */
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
