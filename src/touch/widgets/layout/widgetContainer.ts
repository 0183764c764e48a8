import { CommManager } from '#core/bus/commManager';
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component, elementsOf } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { num } from '#core/values/numbers';
import { endWith } from '#kit/document/elements/endWith';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type {
  WidgetContainer as Contract,
  LaunchData,
  LoadedWidgetsConfig,
  Portal,
} from '#workspace/contract/containers';
import { Apps, type Placement } from '#workspace/managers/appLoader';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { hideContextApp } from '../hideContextApp';
import { widgetDirectory } from './widgetDirectory';

/** Loads the widgets of a layout, and adds them to the portal once all of them have answered. */
export class WidgetContainer extends Component implements Contract {
  declare layoutID: string;
  declare workspaceID: string;
  declare portal: Portal | null;
  lookupWidgetConfig?: WidgetEntry;
  declare commManager: typeof CommManager;
  /** The widgets of the layout find one another through this. */
  declare appMVRegistry: AppMVRegistry;
  declare widgetsArray: Apps[];
  /** The number of widgets still expected, followed by those that have answered. */
  declare totalApps: number;
  declare addRequestQueue: Placement[];
  declare private failedLoad: FailedLoad;

  override initialize(config: LoadedWidgetsConfig): void {
    this.commManager = CommManager;
    this.appMVRegistry = widgetDirectory();
    this.addRequestQueue = [];
    this.widgetsArray = [];
    this.own(() => this.endWaiting());
    const element = this.portal?.getItem(0) as Element | undefined;
    this.failedLoad = new FailedLoad(
      this,
      noticeIn(() => this.portal?.container ?? element),
      () => this.loadMissing(),
    );
    if (element) endWith(this, element);
    this.initializeApps(config);
    hideContextApp();
  }

  initializeApps({ lookupWidgetConfig, uData }: LoadedWidgetsConfig): void {
    this.load(lookupWidgetConfig ? [lookupWidgetConfig] : this.layoutWidgets(uData));
  }

  private load(entries: WidgetEntry[]): void {
    this.totalApps = entries.length;
    for (const widgetConfig of entries) {
      widgetConfig.BLOCK_POSITION ||= 'CENTER';
      const { workspaceID } = this;
      this.widgetsArray.push(new Apps({ widgetConfig, workspaceID, widgetContainer: this }));
    }
  }

  /** The widgets that come later stand below the others. */
  private loadMissing(): void {
    const missing = this.widgetsArray.filter(({ hasFailed }) => hasFailed);
    this.widgetsArray = this.widgetsArray.filter(({ hasFailed }) => !hasFailed);
    this.addRequestQueue = [];
    this.load(missing.map(({ widgetConfig }) => widgetConfig));
  }

  /** The address that has opened the workspace may name a single widget of it. */
  private layoutWidgets(address: LaunchData = {}): WidgetEntry[] {
    const { workspaceID, layoutID } = this;
    const entries = workspaceMetadata.getAppsByLayoutId(workspaceID, layoutID);
    const isNamed = address.WORKSPACE_ID === workspaceID && address.WIDGET_ID;
    return isNamed ? entries.filter(({ WIDGET_ID }) => WIDGET_ID === address.WIDGET_ID) : entries;
  }

  /** Frames that never reached the page can't end with it, so this ends them. */
  private endWaiting(): void {
    for (const { portlet } of this.widgetsArray) {
      if (portlet?.hasEnded) continue;
      const [frame] = elementsOf(portlet?.getItem(0) ?? []);
      if (!frame?.isConnected) portlet?.destroy();
    }
  }

  /** Each widget calls this once, with an empty record if it has nothing to show. */
  appendChild(placement: Placement | Record<string, never>): void {
    if (this.hasEnded) {
      placement.PORTLET?.destroy();
      return;
    }
    if (isPlacement(placement)) {
      if (placement.scope?.widgetConfig.ISLOOKUP === true) {
        (placement.md as ViewMetadata).FLD_SELECTION_TYPE_LOOKUP = 'ROW_SINGLE';
      }
      this.addRequestQueue.push(placement);
    } else this.totalApps -= 1;
    if (this.addRequestQueue.length < this.totalApps) return;
    this.addRequestQueue.sort((one, other) => num(one.POSITION, 0) - num(other.POSITION, 0));
    const hasFailed = this.widgetsArray.some((widget) => widget.hasFailed);
    if (!hasFailed) this.failedLoad.end();
    // Without any widget, the portal would drop its columns.
    if (!hasFailed || this.addRequestQueue.length > 0) this.portal?.addApps(this.addRequestQueue);
    if (hasFailed) this.failedLoad.tell();
  }
}

const isPlacement = (placement: Placement | Record<string, never>): placement is Placement =>
  Boolean(placement.PORTLET);

VLCR.registerCmp({ COMP_TYPE: 'LAYOUT_CONTAINER' }, WidgetContainer);
publish('vq.lib.widgetContainer', WidgetContainer);
