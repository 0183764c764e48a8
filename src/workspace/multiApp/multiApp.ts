import type { WidgetInterface } from '#core/communication/appMVRegistry';
import { elementsOf, type Item } from '#core/components/component';
import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { id } from '#core/values/ids';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetFrame } from '../contract/widgetFrame';
import type { WidgetMetadata } from '../widgets/widgetMetadata';
import type { ChildWidget } from '../widgets/widgetRecords';
import type { ColumnContainer } from './columnContainer';
import type { TabContainer } from './tabContainer';

/** How a frame, or an app without a frame, describes its container widget. */
export interface MultiAppRequest {
  layout: string;
  /** The empty text if there are none. */
  CHILD_WIDGETS: ChildWidget[] | '';
  md: Pick<WidgetMetadata, 'md'>;
  WIDGET_ID?: string;
  /** The content of the frame. */
  parentElem?: Item;
  /** The app's own element, if there is no frame. */
  parentelem?: Item;
  /** The frame with which the children communicate. */
  parentPortlet?: WidgetFrame;
  /** Column widths in per cent, joined by ",". */
  layoutProportion?: string;
  /** The position of the child that is shown first. */
  defaultActiveTab?: unknown;
}

/** The request with the additions for the class of the layout. */
export interface MultiAppConfiguration extends MultiAppRequest {
  CHILD_WIDGETS: ChildWidget[];
  WIDGET_ID: string;
  parentElem?: Element;
  parentId: string;
  parentDataWidgetId: string;
}

declare global {
  interface VqLib {
    multiapp: typeof MultiApp & {
      multicol?: typeof ColumnContainer;
      tab?: typeof TabContainer;
    };
  }
}

/** Shows the children of a container widget with the class that is registered for its layout. */
export class MultiApp extends Observable {
  declare initialConfig: MultiAppConfiguration;
  declare layout: string;
  mwContainer?: WidgetInterface;

  override construct(request: MultiAppRequest): void {
    super.construct();
    const CHILD_WIDGETS = request.CHILD_WIDGETS || [];
    for (const child of CHILD_WIDGETS) child.INIT_COLLAPSED = 'N';
    this.layout = request.layout;
    this.initialConfig = Object.assign(request, { CHILD_WIDGETS, ...hostOf(request) });
    this.initiateMultiWidgetContainer();
  }

  /** Afterwards, the container is registered with the widgets of the workspace. */
  initiateMultiWidgetContainer(): void {
    const criteria = { COMP_TYPE: 'MULTI_APP', LAYOUT: this.layout } as const;
    const container = VLCR.findCmp(criteria) && VLCR.createInstance(criteria, this.initialConfig);
    if (!container) return;
    this.mwContainer = container;
    const directory = workspaceMetadata
      .getCurrentWorkspace()
      ?.getWidgetContainer?.()?.appMVRegistry;
    directory?.registerWidget(this.initialConfig.WIDGET_ID, container);
  }
}

const firstElement = (item?: Item): Element | undefined => (item ? elementsOf(item)[0] : undefined);

/** The ids of the children begin with that of the element around the container, so it needs one. */
function hostOf(request: MultiAppRequest) {
  const ownElement = firstElement(request.parentelem);
  const parentElem = firstElement(request.parentElem) ?? ownElement;
  const holder = ownElement ?? parentElem?.closest('[data-item-id="portlet-body"]') ?? parentElem;
  if (holder) holder.id ||= id();
  return {
    WIDGET_ID: request.WIDGET_ID || String(request.md.md.MULTI_WIDGET_MD?.WIDGET_ID),
    parentElem,
    parentId: holder?.id ?? '',
    parentDataWidgetId: `${holder?.getAttribute('data-widgetid') ?? ''}---`,
  };
}

vq.lib.multiapp = MultiApp;
