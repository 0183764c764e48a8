/*
 * Runs one widget: it fetches the metadata, builds a view or a container of children from it, and
 * carries the events of the view to business code. The controller calls back into the app with the
 * metadata, and which callback it uses decides between the two. In both cases the app subscribes
 * to events before it builds the content, because a view may raise events during its own
 * construction. Usual events pass through an operation of the app to a common runner, which can be
 * switched off. Those of a form with a template go to a registered listener instead.
 */
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import type { Flag } from '#core/values/flags';
import { isEmpty, isObject } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { takeWidgetConfig } from '#kit/document/workspaces/takeWidgetConfig';
import { announcements } from '#kit/views/viewAnnouncements';
import { runEventAction } from '#kit/widgets/widgetActions';
import { WidgetController } from '#kit/widgets/widgetController';
import type { View } from '#workspace/contract/view';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgets } from '#workspace/widgets/widgets';
import { WidgetChildren } from '../children/widgetChildren';
import type { FormListener, WebViewConfig } from '../viewConfig';

/** Views describe a click or a change in one object. */
export interface RecordEvent {
  record?: unknown;
  columnId?: string;
  subRecord?: unknown;
  MENU_ID?: string;
  /**
   * Views add members of their own, such as `uData` of the template view.
   */
  [member: string]: unknown;
}

/** These operations of the app handle the events of its view. */
const operations = {
  CELL_CLICK: 'cellClickHandler',
  SELECTION_CHANGE: 'selectionChangeHandler',
  DRILL_DOWN: 'drillDownClickHandler',
  CELL_ACTION: 'cellActionClickHandler',
  CONTEXT_CLICK: 'contextClickHandler',
  EXTRA_PARAMS_HDLR: 'extraParamsHandler',
  GET_BUNDLE: 'getBundle',
  CELL_DATA_CHANGE: 'cellDataChangeHandler',
  FORM_MODE: 'getFormMode',
  CHILD_ACTIVATE: 'handleActivate',
  CHILD_DEACTIVATE: 'handleDeactivate',
  AFTER_TEMPLATE_LOAD: 'templateLoadHandler',
  DATA_LOADED: 'handleDataLoaded',
  BBAR_BUTTON_CLICK: 'buttonClickHandler',
  FORM_BEFORE_INITIALIZE: 'formBeforeInitializeHandler',
  FORM_INITIALIZE: 'formInitializeHandler',
} as const satisfies Partial<Record<keyof typeof VWEC, keyof WebWidgetApp>>;

/**
 * Limits `runHandler` to events that have an entry in `operations`, so a new event needs its entry
 * there first.
 */
type EventKey = keyof typeof operations;

/** A form view may name a form. This binding has a view type of its own for that. */
function viewTypeOf(md: WidgetMetadata): ViewType | undefined {
  // A form with the template `<input>` stays a `FORM`. One that has no template but names a form
  // becomes a `FORMWIDGET`, which also gives it the usual events.
  const isFormWidget =
    md.getViewType() === 'FORM' &&
    isEmpty(md.getViewMD()?.TEMPLATE_CONFIG) &&
    !isEmpty(md.getFormId());
  return isFormWidget ? 'FORMWIDGET' : md.getViewType();
}

/** The running widget, which raises the events of its view for business code. */
export class WebWidgetApp extends Component implements WidgetApp {
  declare WIDGET_ID: string;
  /** Set when the widget is registered for business code. */
  widgetId?: string;
  CONTAINER_FLAG?: Flag;
  elem?: HTMLElement;
  /** Gets the view as soon as it is built. */
  callback?: Listener;
  /**
   * The `this` of `callback`.
   */
  layoutScope?: unknown;

  declare initialConfig: WidgetAppConfig;
  /**
   * While this is false, `runHandler` and the handlers of menus do nothing, and the raiser of an
   * event gets undefined from the operation. Events for a form's listener don't depend on it.
   */
  declare enableEvents: boolean;
  renderer?: View;
  appMVReg?: AppMVRegistry;
  /** The children of a container widget. */
  multiWidgetManager?: WidgetChildren;
  isFormView?: boolean;
  listener?: FormListener;
  declare private controller: WidgetController;

  override initialize(config: WidgetAppConfig): void {
    // When the configuration isn't taken, setup ends here, without a controller or a request.
    if (!takeWidgetConfig(this, config)) return;
    // The controller must exist before `requestMd`, which uses it. The arrow functions read the
    // app when they are called, so a notice goes to the element that the app has at that time.
    this.controller = new WidgetController(this, {
      startSingle: (metadata) => this.initApp(metadata),
      startContainer: (metadata) => this.initMultiWidgetManager(metadata),
      showNotice: noticeIn(() => this.elem),
    });
    this.requestMd();
  }

  requestMd(): void {
    this.controller.requestMetadata();
  }

  initApp(metadata: WidgetMetadata): void {
    // The app and its view work on a copy, apart from the object that the controller handed over.
    const md = metadata.clone();
    const VIEW_TYPE = viewTypeOf(md);
    const config = this.controller.contentConfig(md, md.getViewMD()?.FLD_BUNDLE_KEY);
    // This has to come before the view is created, or events raised in its `initialize` would find
    // no subscriber. A `FORMWIDGET` takes the second branch.
    if (VIEW_TYPE === 'FORM') this.initializeFormLifeCycle();
    else this.initializeEvents();
    // Without a registered class for the view type, the app stays without a view, and neither its
    // creator nor the init handler is called.
    if (!VIEW_TYPE || !VLCR.findCmp({ COMP_TYPE: 'APP', VIEW_TYPE })) return;
    const view = VLCR.createInstance({ COMP_TYPE: 'APP', VIEW_TYPE }, config as WebViewConfig);
    if (!view) return;
    announcements.raiseEvent('firstdrawing');
    // From here on `renderer` is set. Both the callback and the init handler may read it, so this
    // step goes before them.
    this.controller.keepView(view);
    this.callback?.call(this.layoutScope, view);
    this.controller.runInitHandler();
  }

  initMultiWidgetManager(metadata: WidgetMetadata): void {
    this.initializeEvents();
    // The app can be found by its id before its children are built.
    widgets.setWidgetObject(this.WIDGET_ID, this);
    const md = metadata.clone();
    const config = this.controller.contentConfig(md, md.md.MULTI_WIDGET_MD?.WIDGET_BUNDLE_KEY);
    this.multiWidgetManager = new WidgetChildren(config as WebViewConfig);
    // The init handler of a container gets the element or object that holds the children, which a
    // single view doesn't pass.
    this.controller.runInitHandler(this.multiWidgetManager.getMultiWidgetContainer());
  }

  initializeFormLifeCycle(): void {
    this.isFormView = true;
    const { WIDGET_ID } = this;
    const ListenerClass = VLCR.findCmp({ COMP_TYPE: 'LISTENER', WIDGET_ID });
    // A form without a registered listener is still marked as a form view, but nothing subscribes
    // to its events.
    if (!ListenerClass) return;
    this.listener = new ListenerClass({ fm: this });
    this.initializeFormEvents();
  }

  /** Only the form's listener gets the events of a form widget. */
  initializeFormEvents(): void {
    // The listener is read once, so setting `this.listener` later doesn't redirect these
    // subscriptions.
    const { WIDGET_ID, listener } = this;
    this.on(VWEC.FORM_LOADED, () => listener?.raiseEvent(WIDGET_ID, VWEC.FORM_LOADED));
    // The item's id moves to the front, as the listener takes the source first: a change of `NAME`
    // to `Asha` arrives as the id `NAME`, the event, then `Asha`.
    this.on(VWEC.WUX_CHANGE, (itemId: string, value: unknown) =>
      listener?.raiseEvent(itemId, VWEC.WUX_CHANGE, value),
    );
    this.on(VWEC.WUX_CLICK, (itemId: string) => listener?.raiseEvent(itemId, VWEC.WUX_CLICK));
  }

  initializeEvents(): void {
    for (const [key, operation] of Object.entries(operations)) {
      // The method is looked up by name now, so an override in a subclass counts, but a method
      // replaced after this doesn't. It is passed unbound and needs the app as its `this` when it
      // is called.
      this.on(VWEC[key as EventKey], this[operation]);
    }
  }

  cellClickHandler(event: RecordEvent) {
    // Like the other operations, this returns the handler's answer, because `raiseEvent` collects
    // the answers for the view that raised the event.
    return this.runHandler('CELL_CLICK', event);
  }

  selectionChangeHandler(event: RecordEvent) {
    return this.runHandler('SELECTION_CHANGE', event);
  }

  drillDownClickHandler(event: RecordEvent) {
    return this.runHandler('DRILL_DOWN', event);
  }

  cellActionClickHandler(event: RecordEvent) {
    return this.runHandler('CELL_ACTION', event);
  }

  /** The entries of a menu have handlers of their own, shared by all widgets with that menu. */
  contextClickHandler(event: RecordEvent) {
    const { MENU_ID = '', record } = event;
    const isForWidget = VWEH.getHandler(this.WIDGET_ID, VWEC.CONTEXT_CLICK);
    // A handler of the widget itself goes first. The menu's handler runs only if the widget has
    // none, and with neither of them the event takes the usual way.
    if (isForWidget || isEmpty(VMHR.getHandler(MENU_ID))) {
      return this.runHandler('CONTEXT_CLICK', event);
    }
    const scope = this.renderer;
    const action = { record: { data: record, widObj: scope }, menuObj: event, scope };
    // This path bypasses `runHandler`, so it has to check `enableEvents` itself.
    return this.enableEvents ? VMHR.executeHandler(MENU_ID, action) : undefined;
  }

  /** Some views read the given record and others the answer, so both get the fields. */
  extraParamsHandler(params: RequestParams): RequestParams {
    const answer = this.runHandler('EXTRA_PARAMS_HDLR', params);
    // A handler that writes `town` into `params` and returns `{ state: 'open' }` leaves both
    // fields in the same object. An answer that is no object, also undefined while events are off,
    // leaves `params` as the handler left it.
    return isObject(answer) ? Object.assign(params, answer) : params;
  }

  getBundle(...given: unknown[]) {
    return this.runHandler('GET_BUNDLE', ...given);
  }

  cellDataChangeHandler(event: RecordEvent) {
    return this.runHandler('CELL_DATA_CHANGE', event);
  }

  getFormMode(given: object) {
    return this.runHandler('FORM_MODE', given);
  }

  handleActivate(...given: unknown[]) {
    return this.runHandler('CHILD_ACTIVATE', ...given);
  }

  handleDeactivate(...given: unknown[]) {
    return this.runHandler('CHILD_DEACTIVATE', ...given);
  }

  templateLoadHandler(event: object) {
    return this.runHandler('AFTER_TEMPLATE_LOAD', event);
  }

  handleDataLoaded(...given: unknown[]) {
    return this.runHandler('DATA_LOADED', ...given);
  }

  buttonClickHandler(event: object) {
    return this.runHandler('BBAR_BUTTON_CLICK', event);
  }

  formBeforeInitializeHandler(...given: unknown[]) {
    return this.runHandler('FORM_BEFORE_INITIALIZE', ...given);
  }

  formInitializeHandler(...given: unknown[]) {
    return this.runHandler('FORM_INITIALIZE', ...given);
  }

  handleDestroy(ended: Component): void {
    this.controller.forget(ended);
  }

  /** Makes room for a new app of the same widget. */
  clearElement(): void {
    // The element is read before the app ends, so emptying it doesn't depend on what `destroy`
    // leaves on the app.
    const { elem } = this;
    this.destroy();
    if (elem) $(elem).empty();
  }

  setEnableEvents(isEnabled: boolean): void {
    this.enableEvents = isEnabled;
  }

  attachHandlerFor(event: string, scope: unknown = this, jsonKey = '', handler?: Listener): void {
    // A given `handler` is subscribed as it is, and `jsonKey` has no effect then. Otherwise the
    // arguments of the event are passed on as one list, to an action that is chosen when the event
    // is raised.
    const run: Listener = (...given) => runEventAction(this, event, jsonKey, given, scope);
    this.on(event, handler ?? run, scope);
  }

  private runHandler(key: EventKey, ...given: unknown[]): unknown {
    // The key serves twice: it finds the event in `VWEC`, and it goes along as the name that
    // `attachHandlerFor` calls `jsonKey`.
    return this.enableEvents ? runEventAction(this, VWEC[key], key, given, this) : undefined;
  }
}

// Code that reaches the app through the `vq` root finds the class only after this module has
// loaded.
vq.lib.app = WebWidgetApp;
