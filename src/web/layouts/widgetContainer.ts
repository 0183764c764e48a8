/*
 * Starts the widgets that the metadata lists for a layout. With a layout object, its first item
 * moves into this container's span, and each widget gets an element of its own that the layout
 * puts into a column. Without one, the widgets share the span itself. The container passes itself
 * to each widget as layout scope.
 */
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { id } from '#core/values/ids';
import { isObject } from '#core/values/kinds';
import { DocumentLayer } from '#kit/document/elements/layer';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutColumns, WidgetsConfig } from '../shell/containerTypes';
import type { WebWidgetApp } from '../widgets/app/widgetApp';
import { startApp } from '../widgets/startApp';

/** Builds the widgets of one layout into its columns. They find one another through its registry. */
export class WidgetContainer extends Component {
  declare elem: WidgetsConfig['elem'];
  declare LAYOUT_ID: string;
  declare WORKSPACE_ID: string;
  layout?: WidgetsConfig['layout'];
  layoutType?: LayoutColumns;
  declare uData: WidgetsConfig['uData'];
  declare layoutExists: boolean;
  declare appArr: (WebWidgetApp | undefined)[];
  declare appMVRegistry: AppMVRegistry;

  override initialize(): void {
    const { elem, LAYOUT_ID, layout, layoutType } = this;
    const ITEM_ID = `WGT_CONTAINER_${LAYOUT_ID}`;
    const element = new DocumentLayer({ eleType: 'span', ITEM_ID }).getLayer();
    elem.append(element);
    this.layoutExists = Boolean(layout) && isObject(layoutType);
    // The layout has already appended this element to its own parent. Appending it here moves it,
    // so it does not show twice.
    if (this.layoutExists) element.append(layoutType?.getItem(0) as Element);
    ownElement(this, element);
    // The registry and the array have to be there before initializeApps, because the widgets
    // receive this container as soon as they start.
    this.appMVRegistry = new AppMVRegistry();
    this.appArr = [];
    this.initializeApps();
  }

  initializeApps(): void {
    const { WORKSPACE_ID, LAYOUT_ID, layoutExists, uData } = this;
    const records = workspaceMetadata.getAppsByLayoutId(WORKSPACE_ID, LAYOUT_ID);
    for (const [index, record] of records.entries()) {
      const host = new DocumentLayer({
        eleType: 'span',
        id: `SPAN_${index}`,
        class: 'web-widget',
      }).getLayer();
      const elem = $(layoutExists ? host : (this.getCmp() as HTMLElement));
      // A view may measure its element, so that has to be on the page before the widget starts.
      if (layoutExists) this.layoutType?.createColComps(record, host);
      // The record is spread last, so its members win over those above it, such as LAYOUT_ID or
      // uData.
      const app = startApp({
        elemId: id(),
        elem,
        layoutScope: this,
        LAYOUT_ID,
        uData,
        ...record,
      });
      // Only widgets that share the container's span are kept here. With a layout the array stays
      // empty.
      if (!layoutExists) this.appArr.push(app);
    }
  }
}

VLCR.registerCmp({ CONTAINER_TYPE: 'WIDGET' }, WidgetContainer);
publish('vq.lib.widgetContainer', WidgetContainer);
