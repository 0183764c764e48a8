import { CommManager } from '#core/bus/commManager';
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component, elementsOf } from '#core/components/component';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Apps, type Placement } from '#workspace/managers/appLoader';

/** Loads a single widget on request. A subclass decides where it shows. */
export abstract class SingleWidget extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  declare isContainer: Flag;
  /** The title, or its key in the bundle. */
  declare label: string;
  declare bundleKey: string;
  declare extraParamsHandler: unknown;
  declare extraParams: unknown;
  declare commManager: typeof CommManager;
  appMVRegistry?: AppMVRegistry;

  override initialize(): void {
    const workspace = workspaceMetadata.getCurrentWorkspace();
    this.commManager = CommManager;
    this.appMVRegistry = workspace?.getWidgetContainer?.()?.appMVRegistry;
    const { itemId, widgetHeaderInd, isContainer, extraParamsHandler, extraParams } = this;
    const title = this.findTitle();
    new Apps({
      widgetConfig: {
        WIDGET_ID: itemId,
        WGT_HEADER_IND: widgetHeaderInd && title ? 'Y' : 'N',
        WGT_TITLE: title,
        BLOCK_POSITION: 'CENTER',
        CONTAINER_FLAG: isContainer,
      },
      widgetContainer: this,
      extraParamsHandler,
      extraParams,
    });
  }

  private findTitle(): string {
    const { bundleKey, label } = this;
    return bundleText(bundleKey, label, VRB.getFWBundleKey()) || label;
  }

  /** The widget's loader calls this, also when there is nothing to show. */
  appendChild({ PORTLET, scope }: Partial<Placement>): void {
    if (!PORTLET || !scope) return;
    if (this.attach(elementsOf(PORTLET.getItem(0) ?? []))) PORTLET.initiateWidget(scope);
    else PORTLET.destroy();
  }

  /** Puts the widget's frame onto the page. Returns false when its container has gone in the meantime. */
  protected abstract attach(frame: Element[]): boolean;
}
