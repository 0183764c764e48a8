/*
 * Registers bare components for widgets and the frames around them. WidgetContainer draws an App
 * for each entry of a layout, and takes further frames through appendChild, which puts a Portlet
 * on the page and lets it ask its loader for content. View and DynamicRenderer just draw a box
 * where that content would be. App is published as vq.lib.app instead of being registered under a
 * type.
 */
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { LoadedViewConfig } from '#workspace/contract/view';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { Apps, Placement } from '#workspace/managers/appLoader';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { widgets } from '#workspace/widgets/widgets';
import { drawBox } from './box';

/** Draws a widget at once, without its metadata. */
class App extends Component implements WidgetApp {
  widgetId?: string;
  /**
   * This and the declared fields below add no initialisers, so values that the base class has put
   * on the object are kept. WIDGET_ID and elem must be there before initialize runs, as it draws
   * with them.
   */
  declare WIDGET_ID: string;
  declare elem: HTMLElement;
  declare initialConfig: WidgetAppConfig;
  declare enableEvents: boolean;

  override initialize(config: WidgetAppConfig): void {
    this.initialConfig = config;
    drawBox(this.elem, this.WIDGET_ID, 'app');
    // Done last, so whoever gets the object from widgets finds its config set and its box drawn.
    widgets.setWidgetObject(this.WIDGET_ID, this);
  }

  setEnableEvents(isEnabled: boolean): void {
    this.enableEvents = isEnabled;
  }

  attachHandlerFor(event: string, scope?: unknown, _jsonKey?: string, handler?: Listener): void {
    // Without a handler nothing is attached, and the JSON key has no effect.
    if (handler) this.on(event, handler, scope);
  }
}

class WidgetContainer {
  appMVRegistry = new AppMVRegistry();
  private readonly box: HTMLElement;

  constructor(config: { elem: HTMLElement; LAYOUT_ID: string; WORKSPACE_ID: string }) {
    this.box = drawBox(config.elem, `${config.LAYOUT_ID}_WIDGETS`, 'widgets');
    for (const entry of workspaceMetadata.getAppsByLayoutId(
      config.WORKSPACE_ID,
      config.LAYOUT_ID,
    )) {
      new App({ ...entry, elem: this.box });
    }
  }

  /** Adds the frame that an app loader has built. */
  appendChild({ PORTLET, scope }: Partial<Placement>): void {
    // The scope is the loader that the portlet will ask for its content. Without one, not even the
    // frame is added.
    if (!scope) return;
    const portlet = PORTLET as Portlet;
    // Item 0 is the frame that Portlet.initialize added. It goes on the page before the loader is
    // asked, so that the content box inside it is part of the document when the loader starts.
    this.box.append(portlet.getItem(0) as HTMLElement);
    portlet.initiateWidget(scope);
  }
}

class Portlet extends Component {
  declare widgetConfig: WidgetEntry;
  declare widgetMD: WidgetRecord & ViewMetadata;
  mvConf?: unknown;

  override initialize(): void {
    // There is no parent yet: the frame stays off the page until appendChild takes it. The content
    // box is named after the frame, so 'W1' gives W1_CONTENT.
    const frame = drawBox(null, this.widgetConfig.WIDGET_ID, 'portlet');
    drawBox(frame, `${frame.id}_CONTENT`, 'widget-content');
    this.addItem(frame);
  }

  initiateWidget(loader: Apps): void {
    const { MULTI_WIDGET_MD } = this.widgetMD;
    // A portlet with MULTI_WIDGET_MD holds several apps and asks for their container; without it,
    // the portlet asks for the metadata of its own view.
    if (MULTI_WIDGET_MD) loader.requestMultiAppContainer(MULTI_WIDGET_MD);
    else loader.requestViewMD(this.widgetMD);
  }
}

class View {
  constructor({ appendTO, md }: LoadedViewConfig) {
    drawBox(appendTO, md.VIEW_ID ?? '', 'view');
  }
}

interface WidgetObject {
  widgetId?: string;
  refresh?(): unknown;
  setTitle?(title: string): unknown;
  updateStoreData?(records: object[], options?: object): unknown;
}

/** Forwards to the registered object, which a test can watch. */
class WidgetWrapper {
  constructor(readonly widgetObject: WidgetObject) {}

  refresh() {
    // Like the other two methods, this one may be missing on the object; the call then gives
    // undefined instead of throwing.
    return this.widgetObject.refresh?.();
  }

  setTitle(title: string) {
    return this.widgetObject.setTitle?.(title);
  }

  updateStoreData(records: object[], options?: object) {
    return this.widgetObject.updateStoreData?.(records, options);
  }
}

class DynamicRenderer extends Component {
  declare itemId: string;
  declare container: HTMLElement;

  override initialize(): void {
    drawBox(this.container, this.itemId, 'dynamic-widget');
  }
}

VLCR.registerCmp({ COMP_TYPE: 'LAYOUT_CONTAINER' }, WidgetContainer);
VLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, Portlet);
VLCR.registerCmp({ COMP_TYPE: 'LIST' }, View);
VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper);
VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, DynamicRenderer);
vq.lib.app = App;
