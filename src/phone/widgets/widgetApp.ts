import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { endWith } from '#kit/document/endWith';
import { $ } from '#kit/document/jquery';
import type { ToolView } from '#kit/widgets/frame/viewTools';
import { runEventAction, widgetEventKeys } from '#kit/widgets/widgetActions';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ChildWidget } from '#workspace/multiApp/multiApp';
import { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgetModel } from '#workspace/widgets/widgetModel';
import { widgets } from '#workspace/widgets/widgets';
import { chartPlace } from './chartPlace';
import { type DateFilterPlace, drawDateFilter } from './dateFilterForm';
import type { Portlet } from './portlet';
import { drawTopBar, type TopBarPlace } from './topBar';

/** What a frame and its tools use of a view. Each kind of view offers some of it. */
export interface FramedView extends Component, ToolView {
  widgetId?: string;
  /** Nothing once the view has ended. */
  viewConf?: WidgetApp;
  commManager?: AppMVRegistry;
  md?: WidgetMetadata;
  renderer?: { records?: unknown[]; listData?: { records?: unknown[] } };
  listData?: { selectedData?: unknown; modifiedData?: unknown };
  getSelectedData?(): unknown;
  getModifiedData?(): unknown;
  updateRemoveView?: unknown;
  maximizeOpen?(): void;
}

interface ViewConfiguration {
  md: WidgetMetadata;
  viewConf: WidgetApp;
  rb?: Record<string, string>;
  elem: HTMLElement;
  portlet: Portlet;
  wdManager?: unknown;
}

const containerLayouts = ['STACK', 'TWO-COLUMN', 'THREE-COL', 'TAB', 'CARD', 'INDEXED', 'SWITCH'];

/** Stands for one widget on the screen, and hands its events to business code. */
export class WidgetApp extends Component {
  declare WIDGET_ID: string;
  /** The place for the widget. Callers give an element or a selector. */
  declare elem?: HTMLElement;
  declare CONTAINER_FLAG?: string;
  declare JSON_STRING?: string;
  declare CONFIG_TYPE?: string;
  declare wdManager?: unknown;
  /** Handlers of business code may choose the tab that a container opens first. */
  declare defaultActiveTab?: number;

  declare initialConfig: object;
  declare enableEvents: boolean;
  declare portlet?: Portlet;
  /** The frame that shows the view: for a widget inside another one, that of the other. */
  declare parentPortlet?: Portlet;
  declare renderer?: FramedView;
  declare appMVReg?: AppMVRegistry;
  /** Is set when the widget's own interface takes the app. */
  declare widgetId?: string;
  /** The frame that the form of the date filter acts on. */
  declare mvh?: Portlet;
  declare VIEW_MD?: object;
  declare widgetID?: string;

  override initialize(config: object): void {
    if (isEmpty(this.WIDGET_ID)) {
      LOGGER.error(
        'No WIDGET_ID is configured for the vq.lib.app. Check the instance config object.',
      );
      return;
    }
    [this.elem] = $(this.elem ?? []).get();
    this.initialConfig = { ...config, elem: this.elem };
    this.enableEvents = true;
    if (this.elem) endWith(this, this.elem);
    this.on('beforedestroy', () => {
      this.renderer?.destroy?.();
      this.portlet?.destroy();
    });
    this.requestMd();
  }

  requestMd(): void {
    const { WIDGET_ID } = this;
    if (this.CONTAINER_FLAG === 'Y') {
      const start = this.whileAlive(this.initMultiAppManager.bind(this));
      widgetModel.getMultiWidMetadata(WIDGET_ID, 1, start, this, true);
    } else {
      widgetModel.getAppMetadata(
        WIDGET_ID,
        1,
        this.whileAlive(this.initApp.bind(this)),
        this,
        true,
      );
    }
  }

  private loadModules(key: string, next: () => void): void {
    const modules = vq.downloadProvider.getConstant(key);
    WUXDOWNLOADMGR.requestScripts(modules, this.whileAlive(next));
  }

  initMultiAppManager(metadata: WidgetMetadata): void {
    const { MULTI_WIDGET_MD = {} } = metadata.md;
    const layout = MULTI_WIDGET_MD.LAYOUT ?? '';
    widgets.setWidgetObject(this.WIDGET_ID, this);
    const md = metadata.clone();
    this.runInitHandler();
    this.loadModules(`MULTIAPP_${layout}_VIEW`, () => {
      if (containerLayouts.includes(layout)) {
        this.initializeEvents();
        this.raiseEvent(VWEC.VQAPPBEFOREINITIALIZE);
        this.openFrame(md, MULTI_WIDGET_MD.WIDGET_BUNDLE_KEY);
        return;
      }
      new vq.lib.multiapp({
        ...{ md, layout, WIDGET_ID: this.WIDGET_ID, parent: this, parentelem: this.elem },
        CHILD_WIDGETS: (md.md.CHILD_WIDGETS ?? '') as ChildWidget[] | '',
      });
    });
  }

  initApp(metadata: WidgetMetadata): void {
    const VIEW_TYPE = metadata.getViewType();
    this.loadModules(`${VIEW_TYPE}_VIEW`, () => {
      try {
        this.initializeEvents();
        if (VIEW_TYPE !== 'FORM') this.raiseEvent(VWEC.VQAPPBEFOREINITIALIZE);
        const View = VLCR.findCmp({ COMP_TYPE: 'APP', VIEW_TYPE });
        if (View) this.openFrame(metadata.clone(), metadata.getViewMD()?.FLD_BUNDLE_KEY);
      } catch (error) {
        LOGGER.error('Error While initiating the apps', error);
      }
    });
  }

  private openFrame(md: WidgetMetadata, bundleKey?: string): void {
    const frame: Portlet | null = VLCR.createInstance(
      { COMP_TYPE: 'PORTLET' },
      {
        md,
        viewConf: this,
        rb: VRB.getBundle(bundleKey ?? ''),
        wdManager: this.wdManager,
        widgetInitialized: true,
        ...this.initialConfig,
      },
    );
    if (!frame) return;
    this.portlet = frame;
    frame.on('destroy', () => this.handleDestroy(frame));
    // A closed widget waits in the dock, and comes back with a new app.
    if (frame.CLOSED_IND === 'Y') this.destroy();
  }

  renderView(config: ViewConfiguration): void {
    const { md, portlet, elem } = config;
    this.parentPortlet ??= portlet;
    const { parentPortlet } = this;
    const view: FramedView | null = VLCR.createInstance(
      { COMP_TYPE: 'APP', VIEW_TYPE: md.getViewType() },
      { ...config, parentPortlet, widgetInitialized: true, ...this.viewSettings(md, elem) },
    );
    if (!view) return;
    this.renderer = view;
    view.on('destroy', () => this.handleDestroy(view));
    this.register(view);
    parentPortlet.renderer = view;
    parentPortlet.updatePortletHeaderTitle();
    portlet.updatePortletHeaderFooter(md);
    this.runInitHandler();
  }

  /** A window may show a widget that stands on the page too. When it closes, that one counts again. */
  private register(view: FramedView): void {
    const { WIDGET_ID } = this;
    const container = workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.();
    const directory = container?.appMVRegistry ?? new AppMVRegistry();
    const covered = directory.getWidget(WIDGET_ID) as FramedView | undefined;
    const add = (one: FramedView) => {
      widgets.setWidgetObject(WIDGET_ID, one);
      directory.registerWidget(WIDGET_ID, one);
    };
    this.appMVReg = directory;
    add(view);
    if (!covered?.viewConf) return;
    view.on('destroy', () => {
      if (covered.viewConf && directory.getWidget(WIDGET_ID) === view) add(covered);
    });
  }

  /** What only charts and forms ask for. */
  private viewSettings(md: WidgetMetadata, elem: HTMLElement): object {
    const { WIDGET_ID: widgetId } = this;
    const { VIEW_ID: viewId, FLD_VIEW_TYPE: viewType = '', FLD_DATA_SRC_ID } = md.getViewMD() ?? {};
    if (viewType === 'CHART') {
      Object.assign(this, { VIEW_MD: md.getViewMD(), widgetID: widgetId });
      return { graphViewId: widgetId, mvConf: chartPlace(elem, widgetId, viewId) };
    }
    if (viewType !== 'FORM') return {};
    const appEvents = new AppEventRegistry({ viewType, widgetId, viewId });
    return { widgetId, formId: FLD_DATA_SRC_ID, appEvents };
  }

  private runInitHandler(): void {
    VWEH.getHandler(this.WIDGET_ID, VWEC.INIT_APP)?.call(this, this);
  }

  renderToolBar(place: TopBarPlace): void {
    drawTopBar(place);
  }

  renderGlobalDate(place: DateFilterPlace): void {
    drawDateFilter(this, place);
  }

  /** Whoever shows the widget for a purpose of their own may want its events for themselves. */
  setEnableEvents(isEnabled: boolean): void {
    this.enableEvents = isEnabled;
  }

  initializeEvents(): void {
    for (const key of widgetEventKeys) {
      this.on(VWEC[key], (...given) => {
        if (this.enableEvents) return runEventAction(this, VWEC[key], key, given, this);
      });
    }
  }

  attachHandlerFor(event: string, scope: unknown = this, jsonKey = '', handler?: Listener): void {
    const run: Listener = (...given) => runEventAction(this, event, jsonKey, given, scope);
    this.on(event, handler ?? run, scope);
  }

  /** A frame takes the widget with it. A view may go alone, for another one of the same widget. */
  handleDestroy(ended: Component): void {
    if (this.parentPortlet?.renderer === ended) this.parentPortlet.renderer = undefined;
    if (this.renderer === ended) this.renderer = undefined;
    if (this.portlet === ended) this.destroy();
  }
}

vq.lib.app = WidgetApp;
