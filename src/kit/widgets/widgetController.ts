import type { Component } from '#core/components/component';
import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { moduleList } from '#metadata/holders/moduleList';
import type { View, ViewConfig } from '#workspace/contract/view';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { lacksBusinessCode } from '#workspace/managers/workspaceModule';
import { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgetModel } from '#workspace/widgets/widgetModel';
import { widgets } from '#workspace/widgets/widgets';
import { FailedLoad, type ShowNotice } from './failedLoad';
import { viewTitle } from './frame/frameFields';
import { registerView } from './registerView';
import { runEventAction, widgetEventKeys } from './widgetActions';

/** The steps that the controller leaves to the binding. */
export interface WidgetBinding {
  /** Returns what a kind of view needs beyond the configuration of all. */
  viewExtras?(config: ViewConfig): object | undefined;
  /** A binding without frames starts the view, or the children, by itself. */
  startSingle?(metadata: WidgetMetadata): void;
  startContainer?(metadata: WidgetMetadata): void;
  /** Says in the widget's place that its metadata has not come. */
  showNotice?: ShowNotice;
}

/** Container widgets with any other layout get no frame. */
const framedLayouts = ['STACK', 'TWO-COLUMN', 'THREE-COL', 'TAB', 'CARD', 'INDEXED', 'SWITCH'];

const formStart: string[] = ['FORM_BEFORE_INITIALIZE', 'FORM_INITIALIZE'];

/** Starts a widget: its metadata, its modules, its events, its frame, and at last its view. */
export class WidgetController {
  private readonly failedLoad?: FailedLoad;

  constructor(
    private readonly app: WidgetApp,
    private readonly binding: WidgetBinding = {},
  ) {
    const { showNotice } = binding;
    if (showNotice) this.failedLoad = new FailedLoad(app, showNotice, () => this.requestMetadata());
    app.on('beforedestroy', () => {
      app.renderer?.destroy?.();
      app.portlet?.destroy();
    });
  }

  requestMetadata(): void {
    const { app, binding, failedLoad } = this;
    const isContainer = app.CONTAINER_FLAG === 'Y';
    const {
      startSingle = (metadata) => this.startSingle(metadata),
      startContainer = (metadata) => this.startContainer(metadata),
    } = binding;
    const start = app.whileAlive((metadata: WidgetMetadata) => {
      if (failedLoad && lacksBusinessCode()) {
        failedLoad.tell(viewTitle(metadata));
        return;
      }
      // A view may still lack its module.
      if (isContainer || binding.startSingle) failedLoad?.end();
      (isContainer ? startContainer : startSingle)(metadata);
    });
    const fail = app.whileAlive((isUnknown?: boolean) => {
      if (!isUnknown) failedLoad?.tell();
    });
    if (isContainer) widgetModel.getMultiWidMetadata(app.WIDGET_ID, 1, start, app, true, fail);
    else widgetModel.getAppMetadata(app.WIDGET_ID, 1, start, app, true, true, true, fail);
  }

  startSingle(metadata: WidgetMetadata): void {
    const VIEW_TYPE = metadata.getViewType();
    this.loadModules(`${VIEW_TYPE}_VIEW`, () => {
      try {
        this.routeEvents();
        if (VIEW_TYPE !== 'FORM') this.app.raiseEvent(VWEC.VQAPPBEFOREINITIALIZE);
        const bundleKey = metadata.getViewMD()?.FLD_BUNDLE_KEY;
        if (VIEW_TYPE && VLCR.findCmp({ COMP_TYPE: 'APP', VIEW_TYPE })) {
          this.failedLoad?.end();
          this.openFrame(metadata.clone(), bundleKey);
        } else {
          this.reportEmptyModules(`${VIEW_TYPE}_VIEW`, viewTitle(metadata));
        }
      } catch (error) {
        LOGGER.error('Error While initiating the apps', error);
      }
    });
  }

  startContainer(metadata: WidgetMetadata): void {
    const { app } = this;
    const { WIDGET_ID } = app;
    const { LAYOUT: layout = '', WIDGET_BUNDLE_KEY } = metadata.md.MULTI_WIDGET_MD ?? {};
    widgets.setWidgetObject(WIDGET_ID, app);
    const md = metadata.clone();
    app.md = md;
    this.runInitHandler();
    this.loadModules(`MULTIAPP_${layout}_VIEW`, () => {
      if (framedLayouts.includes(layout)) {
        this.routeEvents();
        app.raiseEvent(VWEC.VQAPPBEFOREINITIALIZE);
        this.openFrame(md, WIDGET_BUNDLE_KEY);
        return;
      }
      const parents = { parent: app, parentelem: app.elem };
      const CHILD_WIDGETS = md.md.CHILD_WIDGETS ?? '';
      new vq.lib.multiapp({ md, layout, WIDGET_ID, CHILD_WIDGETS, ...parents });
    });
  }

  /** The frame calls this through the app as soon as it has an element for the view. */
  openView(config: ViewConfig): void {
    const { app } = this;
    const { md, portlet } = config;
    app.parentPortlet ??= portlet;
    const { parentPortlet } = app;
    const VIEW_TYPE = md.getViewType();
    const extras = { ...formExtras(md), ...this.binding.viewExtras?.(config) };
    const whole = { ...config, parentPortlet, widgetInitialized: true, ...extras };
    const view = VIEW_TYPE && VLCR.createInstance({ COMP_TYPE: 'APP', VIEW_TYPE }, whole);
    if (!view) return;
    this.keepView(view);
    // The frame of a widget in a tab has no header, but business code saves and exports through it.
    parentPortlet.renderer = view;
    portlet.renderer = view;
    parentPortlet.updatePortletHeaderTitle();
    portlet.updatePortletHeaderFooter(md);
    this.runInitHandler();
  }

  /** Lets business code and the other widgets find the view until it ends. */
  keepView(view: View): void {
    const { app } = this;
    app.renderer = view;
    view.on('destroy', () => this.forget(view));
    app.appMVReg = registerView(app.WIDGET_ID, view);
  }

  /**
   * Hands each event of the widget to its business code, unless a caller has switched that off. A form
   * always hears of its start, because it may get its values then.
   */
  routeEvents(): void {
    const { app } = this;
    for (const key of widgetEventKeys) {
      app.on(VWEC[key], (...given) => {
        if (app.enableEvents || formStart.includes(key))
          return runEventAction(app, VWEC[key], key, given, app);
      });
    }
  }

  /** When its frame ends, the widget ends too. When only the view ends, another one may follow. */
  forget(ended: Component): void {
    const { app } = this;
    for (const frame of [app.portlet, app.parentPortlet]) {
      if (frame?.renderer === ended) frame.renderer = undefined;
    }
    if (app.renderer === ended) app.renderer = undefined;
    if (app.portlet === ended) app.destroy();
  }

  private loadModules(key: string, next: () => void): void {
    WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant(key), this.app.whileAlive(next));
  }

  /** Tells the user when a view's modules are known, but have not brought it. An unknown kind of view goes unsaid. */
  private reportEmptyModules(key: string, title: string): void {
    const moduleIds = [vq.downloadProvider.getConstant(key)].flat();
    if (!moduleIds.every(moduleList.getJsMetaData)) return;
    globalEvents.raiseEvent('filemissing', key);
    this.failedLoad?.tell(title);
  }

  private openFrame(md: WidgetMetadata, bundleKey?: string): void {
    const { app } = this;
    const { wdManager } = app;
    const frame = VLCR.createInstance(
      { COMP_TYPE: 'PORTLET' },
      { wdManager, widgetInitialized: true, ...this.contentConfig(md, bundleKey) },
    );
    if (!frame) return;
    app.portlet = frame;
    frame.on('destroy', () => this.forget(frame));
    // A closed widget waits in the dock, and comes back with a new app.
    if (frame.CLOSED_IND === 'Y') app.destroy();
  }

  /** The code that shows the widget may replace any of these members. */
  contentConfig(md: WidgetMetadata, bundleKey = '') {
    const { app } = this;
    return { md, viewConf: app, rb: VRB.getBundle(bundleKey), ...app.initialConfig };
  }

  runInitHandler(subject: unknown = this.app): void {
    VWEH.getHandler(this.app.WIDGET_ID, VWEC.INIT_APP)?.call(subject, subject);
  }
}

function formExtras(md: WidgetMetadata): object | undefined {
  if (md.getViewType() !== 'FORM') return undefined;
  const widgetId = md.WIDGET_ID;
  const appEvents = new AppEventRegistry({ viewType: 'FORM', widgetId, viewId: md.getViewId() });
  return { widgetId, formId: md.getFormId(), appEvents };
}
