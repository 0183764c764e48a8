import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { vq } from '#core/root';
import type { Flag } from '#core/values/flags';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { takeWidgetConfig } from '#kit/document/workspaces/takeWidgetConfig';
import { hasHeader } from '#kit/widgets/frame/frameFields';
import { runEventAction } from '#kit/widgets/widgetActions';
import { WidgetController } from '#kit/widgets/widgetController';
import type { View, ViewConfig } from '#workspace/contract/view';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { chartContainer } from './chartContainer';
import { type DateFilterConfig, drawDateFilter } from './dateFilterForm';
import { loadHeader, type Portlet } from './portlet';
import { offerCustomizeTool } from './tabChartTool';
import { drawTopBar, type TopBarConfig } from './topBar';

/** Represents one widget on the phone. Its controller determines the order of the steps. */
export class PhoneWidgetApp extends Component implements WidgetApp {
  declare WIDGET_ID: string;
  /** Callers pass an element or a selector. */
  elem?: HTMLElement;
  CONTAINER_FLAG?: Flag;
  wdManager?: unknown;
  /** The tab that a container opens first. Handlers of business code may set it. */
  defaultActiveTab?: number;

  declare initialConfig: WidgetAppConfig;
  declare enableEvents: boolean;
  portlet?: WidgetFrame;
  parentPortlet?: WidgetFrame;
  /** The id of the container widget, for a widget in a tab. */
  parentAppId?: string;
  renderer?: View;
  appMVReg?: AppMVRegistry;
  /** The frame that the date filter's form changes. */
  mvh?: WidgetFrame;
  declare private controller: WidgetController;

  override initialize(config: WidgetAppConfig): void {
    if (!takeWidgetConfig(this, config)) return;
    this.controller = new WidgetController(this, {
      viewExtras: (view) => this.chartExtras(view),
      showNotice: noticeIn(() => this.elem),
    });
    // The header's code comes while the widget waits for its metadata. The frame handles a failure.
    if (hasHeader(config)) loadHeader().catch(() => {});
    this.requestMd();
  }

  /** A chart reads its metadata from the app, and its size from its configuration. */
  private chartExtras({ md, elem }: ViewConfig): object | undefined {
    if (!md.isChartView()) return undefined;
    const { WIDGET_ID, parentAppId } = this;
    const holder = this.parentPortlet as Portlet;
    if (parentAppId === holder.WIDGET_ID) offerCustomizeTool(this, holder);
    Object.assign(this, { VIEW_MD: md.getViewMD(), widgetID: WIDGET_ID });
    return { graphViewId: WIDGET_ID, mvConf: chartContainer(elem, WIDGET_ID, md.getViewId()) };
  }

  requestMd(): void {
    this.controller.requestMetadata();
  }

  initApp(metadata: WidgetMetadata): void {
    this.controller.startSingle(metadata);
  }

  initMultiAppManager(metadata: WidgetMetadata): void {
    this.controller.startContainer(metadata);
  }

  initializeEvents(): void {
    this.controller.routeEvents();
  }

  renderView(config: ViewConfig): void {
    this.controller.openView(config);
  }

  handleDestroy(ended: Component): void {
    this.controller.forget(ended);
  }

  renderToolBar(config: TopBarConfig): void {
    drawTopBar(this, config);
  }

  renderGlobalDate(config: DateFilterConfig): void {
    drawDateFilter(this, config);
  }

  setEnableEvents(isEnabled: boolean): void {
    this.enableEvents = isEnabled;
  }

  attachHandlerFor(event: string, scope: unknown = this, jsonKey = '', handler?: Listener): void {
    const run: Listener = (...given) => runEventAction(this, event, jsonKey, given, scope);
    this.on(event, handler ?? run, scope);
  }
}

vq.lib.app = PhoneWidgetApp;
