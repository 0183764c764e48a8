import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';

declare global {
  interface VqLib {
    dynamicWidgetAppRenderer: typeof DynamicWidgetRenderer;
  }
}

/** Draws a widget into any element of the page, such as a slot of a dashboard. */
export class DynamicWidgetRenderer extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  /** The id of the widget into whose element this one is drawn. */
  containerId?: string | null;
  container?: Element | string;
  /** "Y" for a container widget. */
  declare isContainer: Flag;
  /** The title, or its key in the bundle. */
  declare label: string;
  declare bundleKey: string;

  override initialize(): void {
    const title = this.findTitle();
    if (!vq.lib.app) return;
    new vq.lib.app({
      WIDGET_ID: this.itemId,
      WGT_HEADER_IND: this.widgetHeaderInd && title ? 'Y' : 'N',
      WGT_TITLE: title,
      elem: this.findContainer(),
      CONTAINER_FLAG: this.isContainer,
      PORTLET_REQ: this.widgetHeaderInd,
    });
  }

  private findTitle(): string {
    return bundleText(this.bundleKey || VRB.getFWBundleKey(), this.label) || this.label;
  }

  private findContainer(): Element | string | null | undefined {
    const { containerId } = this;
    if (!containerId) return this.container;
    return document.querySelector(`[data-widgetid="${CSS.escape(containerId)}"]`);
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, DynamicWidgetRenderer);
vq.lib.dynamicWidgetAppRenderer = DynamicWidgetRenderer;
