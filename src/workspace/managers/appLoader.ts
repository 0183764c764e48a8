import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { apply } from '#core/values/copy';
import { isEmpty, isFunction } from '#core/values/kinds';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { LoadedFrame } from '../contract/widgetFrame';
import { AppEventRegistry } from '../widgets/appEvents';
import { containerModel } from '../widgets/containerModel';
import { ownBuilder } from '../widgets/ownBuilders';
import type { ViewMetadata } from '../widgets/viewRecords';
import type { WidgetMetadata } from '../widgets/widgetMetadata';
import { widgetModel } from '../widgets/widgetModel';
import type { MultiWidgetMetadata, WidgetRecord } from '../widgets/widgetRecords';
import { MultiAppManager } from './multiAppManager';
import { startView } from './startView';
import { findViewClass } from './viewClass';
import { lacksBusinessCode } from './workspaceModule';

export interface Placement {
  PORTLET: LoadedFrame;
  POSITION?: string | number;
  BLOCK_POSITION: string;
  scope: Apps;
  md: WidgetRecord | ViewMetadata;
}

interface AppConfiguration {
  widgetConfig: WidgetEntry;
  /** Expects one call for each widget. An empty record means that there is nothing to add. */
  widgetContainer: { appendChild(placement: Placement | Record<string, never>): void };
  workspaceID?: string;
  /** The form that contains the widget. */
  scope?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
}

declare global {
  interface VqCore {
    Apps: typeof Apps;
  }
  interface VqLib {
    multiView?: new (config: object) => object;
  }
}

/** Loads one widget of a layout: its metadata, its module, the frame, and then the view. */
export class Apps {
  declare widgetConfig: WidgetEntry;
  declare widgetContainer: AppConfiguration['widgetContainer'];
  workspaceID?: string;
  scope?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  customView?: unknown;
  portlet: LoadedFrame | null = null;
  /** True if the metadata or the module has not come, although the server may have it. */
  hasFailed = false;

  constructor(readonly initialConfig: AppConfiguration) {
    apply(this, initialConfig);
    if (isEmpty(this.widgetConfig?.WIDGET_ID)) {
      LOGGER.error('Incorrect metatdata..The Widget Id cannot be null/Empty');
      this.leaveOut();
    } else this.requestMetadata();
  }

  /** The container waits for a call for each widget, so it also gets one for a missing widget. */
  private leaveOut(): void {
    this.widgetContainer.appendChild({});
  }

  private get isContainer(): boolean {
    return this.widgetConfig.CONTAINER_FLAG === 'Y';
  }

  requestMetadata(): void {
    const { WIDGET_ID } = this.widgetConfig;
    const leaveOut = (isUnknown?: boolean) => {
      this.hasFailed = !isUnknown;
      this.leaveOut();
    };
    if (this.isContainer) {
      containerModel.getMultiAppMetadata(WIDGET_ID, 1, this.processApp, this, leaveOut);
    } else {
      const show = [true, true, true] as const;
      widgetModel.getAppMetadata(WIDGET_ID, 1, this.processApp, this, ...show, leaveOut);
    }
  }

  processApp(metadata: WidgetMetadata): void {
    const { md } = metadata;
    const { LAYOUT = '' } = md.MULTI_WIDGET_MD ?? {};
    const viewType = metadata.getViewType();
    const key = `${this.isContainer ? `MULTIAPP_${LAYOUT}` : viewType}_VIEW`;
    const { getConstant, isVarnelDefaultConstant } = vq.downloadProvider;
    WUXDOWNLOADMGR.requestScripts(getConstant(key), () => {
      const viewClass = this.isContainer
        ? VLCR.findCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT })
        : findViewClass(viewType);
      // A view of the binding is only missing if its module has not come.
      const isViewMissing = !viewClass && isVarnelDefaultConstant(key);
      this.hasFailed = isViewMissing || lacksBusinessCode(this.workspaceID);
      if (this.hasFailed) this.leaveOut();
      else if (this.isContainer) this.initializePortlet(metadata, md, true);
      else this.initializeView(metadata, Boolean(viewClass));
    });
  }

  private initializeView(metadata: WidgetMetadata, isDrawable: boolean): void {
    this.createCustomView();
    if (!isDrawable) {
      LOGGER.error('unsupported VIEW_TYPE...Kindly register for ', metadata.getViewType());
    }
    this.initializePortlet(metadata, metadata.getViewMD() ?? {}, isDrawable);
  }

  private createCustomView(): void {
    const create = ownBuilder(this.widgetConfig.WIDGET_ID);
    try {
      if (isFunction(create)) this.customView = create({});
    } catch (error) {
      LOGGER.info('An exception has been caught', error);
    }
  }

  /** The frame is built even if the view cannot be drawn. */
  initializePortlet(
    metadata: WidgetMetadata,
    widgetMD: WidgetRecord | ViewMetadata,
    isDrawable: boolean,
  ): void {
    const { widgetConfig, workspaceID } = this;
    const portlet = VLCR.createInstance(
      { COMP_TYPE: 'PORTLET' },
      { widgetConfig, viewConf: this, workspaceID, widgetMD, fullMD: metadata },
    );
    this.portlet = portlet;
    const { POSITION, BLOCK_POSITION } = widgetConfig;
    this.widgetContainer.appendChild(
      portlet && isDrawable && BLOCK_POSITION
        ? { PORTLET: portlet, POSITION, BLOCK_POSITION, scope: this, md: widgetMD }
        : {},
    );
  }

  /** The frame calls this when it starts a container widget, which has the events of a grid. */
  requestMultiAppContainer(widgetMetadata: MultiWidgetMetadata): void {
    const appEvents = this.startMultiView('CLASSIC_GRID', widgetMetadata.VIEW_ID);
    new MultiAppManager({
      parentPortlet: this.portlet,
      widgetMetadata,
      viewId: widgetMetadata.VIEW_ID,
      widgetId: this.widgetConfig.WIDGET_ID,
      appEvents,
      scope: this.scope,
    });
  }

  /** The frame calls this when it starts a single widget. */
  requestViewMD(md: ViewMetadata): void {
    startView(this, md, this.startMultiView(md.FLD_VIEW_TYPE ?? '', md.VIEW_ID));
  }

  private startMultiView(viewType: string, viewId?: string): AppEventRegistry {
    const widgetId = this.widgetConfig.WIDGET_ID;
    const appEvents = new AppEventRegistry({ viewType, widgetId, viewId });
    if (vq.lib.multiView && this.portlet) {
      const { customView: customViewObj, portlet } = this;
      const config = { viewId, widgetId, appEvents, customViewObj, portlet };
      const multiView = new vq.lib.multiView(config);
      appEvents.setMVObj(multiView);
      this.portlet.mvConf = multiView;
    }
    return appEvents;
  }
}

vq.core.Apps = Apps;
