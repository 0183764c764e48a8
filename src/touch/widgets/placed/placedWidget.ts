import { CommManager } from '#core/bus/commManager';
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component, elementsOf } from '#core/components/component';
import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Apps, type Placement } from '#workspace/managers/appLoader';

/** Loads one widget that somebody has asked for, and shows it in the place of the subclass. */
export abstract class PlacedWidget extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  declare isContainer: Flag;
  /** Is the title, or its key in the bundle. */
  declare label: string;
  declare bundleKey: string;
  declare extraParamsHandler: unknown;
  declare extraParams: unknown;
  declare commManager: typeof CommManager;
  declare appMVRegistry?: AppMVRegistry;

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
    return plainText(VRB.getBundleValue(bundleKey, label, VRB.getFWBundleKey())) || label;
  }

  /** The widget's loader calls this, also when there is nothing to place. */
  appendChild({ PORTLET, scope }: Partial<Placement>): void {
    if (!PORTLET || !scope) return;
    if (this.place(elementsOf(PORTLET.getItem(0) ?? []))) PORTLET.initiateWidget(scope);
    else PORTLET.destroy();
  }

  /** Returns false when the place has gone in the meantime. */
  protected abstract place(frame: Element[]): boolean;
}
