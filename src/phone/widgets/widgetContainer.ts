import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { DocumentLayer } from '#kit/document/elements/layer';
import { ownElement } from '#kit/document/elements/ownElement';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Columns, LayoutConfig } from '#workspace/contract/containers';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ColumnContainer } from '#workspace/multiApp/columnContainer';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';

declare global {
  interface VqLib {
    widgetContainer: typeof WidgetContainer;
  }
}

const selector = 'div[data-item-id="widget-container"]';

/** Returns the element that the layouts on a page share for all their widgets. */
function sharedElement(container: Element): HTMLElement {
  const known = document.querySelector<HTMLElement>(selector);
  if (known) return known;
  const made = new DocumentLayer({ eleType: 'div', 'data-item-id': 'widget-container' }).getLayer();
  container.append(made);
  return made;
}

/** Holds the widgets of one layout. They find each other in its registry. */
export class WidgetContainer extends Component {
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  declare LAYOUT_ID: string;
  layout?: string;
  layoutType?: Columns;
  uData?: LayoutConfig['uData'];
  declare appMVRegistry: AppMVRegistry;
  declare widgetContainer: HTMLElement;
  declare appArr: (WidgetApp | undefined)[];

  override initialize(): void {
    this.appMVRegistry = new AppMVRegistry();
    this.widgetContainer = sharedElement(this.elem);
    if (workspaceMetadata.isWidgetCatalogRequired()) workspaceMetadata.getAppDock()?.cleanDock?.();
    if (this.columns) this.widgetContainer.append(this.columns.getItem(0) as Element);
    ownElement(this, this.widgetContainer);
    this.appArr = [];
    this.initializeApps();
  }

  private get columns(): Columns | undefined {
    return this.layout ? this.layoutType : undefined;
  }

  initializeApps(): void {
    const { WORKSPACE_ID, LAYOUT_ID, uData, columns } = this;
    const records = workspaceMetadata.getAppsByLayoutId(WORKSPACE_ID, LAYOUT_ID);
    for (const [position, record] of records.entries()) {
      const placeholder = new DocumentLayer({
        eleType: 'div',
        id: `div_${position}`,
        'data-widgetId': record.WIDGET_ID,
        'data-layout-id': LAYOUT_ID,
      }).getLayer();
      const app = startApp({ elem: placeholder, uData, LAYOUT_ID, PORTLET_REQ: true, ...record });
      if (columns) columns.createColComps(record, placeholder);
      else {
        // The app doesn't know the arrangement that the layout names, so the widgets stand below
        // each other.
        this.widgetContainer.append(placeholder);
        this.appArr.push(app);
      }
    }
  }

  /**
   * Two layouts may hold the same widget, so the layout counts too. The elements of a container
   * widget's children name no layout.
   */
  private elementOf(appId: string, layoutId: string): Element | undefined {
    const elements = this.widgetContainer.querySelectorAll<HTMLElement>(
      `[data-widgetid="${CSS.escape(appId)}"]`,
    );
    return [...elements].find(({ dataset }) => dataset.layoutId === layoutId) ?? elements[0];
  }

  /** Returns the record of a widget inside another one. */
  private childRecord(containerId?: string, widgetId?: string): ChildWidget | undefined {
    const container = this.appMVRegistry.getWidget(containerId) as Partial<ColumnContainer>;
    return container?.CHILD_WIDGETS?.find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
  }

  /** Opens a closed widget again in its old element. */
  addApps(appId: string, layoutId = this.LAYOUT_ID): void {
    // In the dock, the id of a child begins with that of its container.
    const [WIDGET_ID = appId, containerId] = appId.split('---').reverse();
    const record =
      workspaceMetadata.getAppByLayoutId(this.WORKSPACE_ID, layoutId, WIDGET_ID) ||
      this.childRecord(containerId, WIDGET_ID);
    if (record) record.CLOSED_IND = 'N';
    const elem = this.elementOf(appId, layoutId);
    if (!elem) return;
    startApp({
      elem,
      PORTLET_REQ: true,
      uData: this.uData,
      CONTAINER_FLAG: record ? record.CONTAINER_FLAG : 'Y',
      WGT_HEADER_IND: 'Y',
      WIDGET_ID,
      WGT_TITLE: record ? widgetTitle(record) : '',
      CLOSED_IND: 'N',
      // With these, the widget's events have the same effect as before.
      ...(record && { JSON_STRING: record.JSON_STRING, CONFIG_TYPE: record.CONFIG_TYPE }),
    });
    // The user may have scrolled far away from the widget's place.
    elem.scrollIntoView({ block: 'center' });
  }
}

const startApp = (config: WidgetAppConfig) => vq.lib.app && new vq.lib.app(config);

VLCR.registerCmp({ COMP_TYPE: 'LAYOUT_CONTAINER' }, WidgetContainer);
vq.lib.widgetContainer = WidgetContainer;
