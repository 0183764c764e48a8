import { type Listener, type ListenerRecord, Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { apply } from '#core/values/copy';
import { isArray, isEmpty, isFunction, isObject } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import { leave } from '#kit/leaving/leave';
import { type ChosenRange, chosenRangeFields } from '#kit/widgets/dateRange';
import type { LoadedFrame } from '#workspace/contract/widgetFrame';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import { refreshView } from '../tools/refreshView';
import { startDateFilter } from './dateFilter';

/** A form that shows a widget passes this with the widget's view. */
interface FormScope {
  wpConfig?: { itemId?: string };
  fm?: { handlerEvent(event: string, itemId: string, ...values: unknown[]): unknown };
}

/** The members of a view that its widget uses. */
export interface ShownView {
  md?: ViewMetadata;
  appEvents?: AppEventRegistry;
  workspaceID?: string;
  scope?: unknown;
  extraParams?: RequestParams;
  /** The form manager of a form view. */
  fmObj?: unknown;
  /** The `params` are the fields of the last request. */
  store?: { params?: RequestParams };
  getSelectedData?(): unknown;
  print?(): void;
  destroy?(): void;
}

interface MultiViewConfig {
  viewId?: string;
  widgetId: string;
  appEvents: AppEventRegistry;
  /** Its `mv` is the `this` of all handlers. */
  customViewObj?: unknown;
  portlet?: WidgetFrame | null;
}

/** The members of the frame that the app loader doesn't need. */
interface WidgetFrame extends LoadedFrame {
  setTitle?(title: string): void;
  /** The element that holds the view and the widget's date filter. */
  content?: HTMLElement;
  viewMD?: ViewMetadata;
  widgetConfig?: { WIDGET_BUNDLE_KEY?: string };
}

/** Only the first listener of an event runs here, and its answer counts. */
const ListenerTable = Observable as unknown as new () => Omit<Observable, 'raiseEvent'>;

/** The widget as a whole, whichever view it shows. Business code gets it as `this`. */
export class MultiView extends ListenerTable {
  readonly viewId?: string;
  readonly widgetId: string;
  readonly appEventRegistry: AppEventRegistry;
  readonly customView?: { mv?: unknown };
  readonly portlet?: WidgetFrame | null;
  viewObj?: ShownView;
  dateParams?: RequestParams;
  /** The filters that business code has set on the columns, as the fields of a request. */
  columnFilters: RequestParams = {};

  // Business code configures the view with these before the view starts.
  paginationType?: 'bySwipe' | 'byNumber';
  defaultNumberOfColumns?: number;
  defaultColumns?: string[];
  Type_TabPanel?: unknown;
  Type_Accordion?: unknown;

  constructor({ viewId, widgetId, appEvents, customViewObj, portlet }: MultiViewConfig) {
    super();
    this.viewId = viewId;
    this.widgetId = widgetId;
    this.appEventRegistry = appEvents;
    this.customView = customViewObj as MultiView['customView'];
    this.portlet = portlet;
    this.registerCustomEvents();
    startDateFilter(this);
    for (const name of [VWEC.CTAPPBEFOREINITIALIZE, VWEC.VQAPPBEFOREINITIALIZE]) {
      const prepare = this.mvEvents[name];
      if (isFunction(prepare)) runSafely(() => prepare.call(this));
    }
    // The frame of a widget has registered it, but scripts may build this object without a frame.
    if (!widgets.hasWidgetObject(widgetId)) widgets.setWidgetObject(widgetId, this);
  }

  /** The bundle from which business code takes the widget's texts. */
  get WIDGET_BUNDLE_KEY(): string | undefined {
    return this.portlet?.widgetConfig?.WIDGET_BUNDLE_KEY;
  }

  get mvEvents(): Record<string, Listener> {
    return this.appEventRegistry.getEventHandlerMap();
  }

  registerCustomEvents(): void {
    for (const [event, handler] of Object.entries(this.mvEvents)) {
      LOGGER.info('Registering ', event, ' event for :', this.viewId);
      this.registerListener(event, handler, this);
    }
  }

  /** Returns what the handler answers. It may have been registered after the widget's start. */
  raiseEvent(event: string, given: unknown[] = []): unknown {
    const records = this.listeners[event];
    const [first] = isArray(records) ? (records as ListenerRecord[]) : [];
    const handler = first?.fn ?? this.mvEvents[event];
    if (!isFunction(handler)) return undefined;
    try {
      return handler.apply(this.customView?.mv ?? this, given);
    } catch (error) {
      LOGGER.error(error);
      return undefined;
    }
  }

  setViewObj(view: ShownView): void {
    this.viewObj = view;
  }

  getViewObj(): ShownView | undefined {
    return this.viewObj;
  }

  getCurrentViewObj(): ShownView | undefined {
    return this.viewObj;
  }

  getFormManager(): unknown {
    return this.viewObj?.fmObj;
  }

  /** Loads the data again. A form around the widget may add fields to the request. */
  refreshWidgetData(extraParams?: RequestParams): void {
    this.refreshWidget(isEmpty(extraParams) ? this.fieldsOfForm() : extraParams);
  }

  refreshWidget(extraParams?: RequestParams): void {
    const { viewObj, appEventRegistry: appEvents, widgetId: widgetID } = this;
    const md = viewObj?.md;
    if (!md) return;
    const fields = isObject(extraParams) ? extraParams : {};
    refreshView({ md, appEvents, widgetID, extraParams: { ...fields, REFRESH_DATA: 'Y' } });
  }

  private fieldsOfForm(): RequestParams {
    const { wpConfig, fm } = (this.viewObj?.scope ?? {}) as FormScope;
    if (!wpConfig?.itemId || !fm) {
      LOGGER.info('singular widget');
      return {};
    }
    const { itemId } = wpConfig;
    return fm.handlerEvent(VFEC.BEFORE_LOAD, itemId, this.dateParams) as RequestParams;
  }

  applyDefaultDateParams(params?: RequestParams): void {
    this.dateParams = params;
  }

  getDefaultDateParams(): RequestParams | undefined {
    return this.dateParams;
  }

  applyDateFilter(chosen: ChosenRange, isReloading?: boolean): void {
    this.dateParams = chosenRangeFields(chosen);
    if (isReloading) this.refreshWidgetData();
  }

  clearDateFilter(isReloading?: boolean): void {
    const { dateParams } = this;
    if (!dateParams) return;
    // Business code may have added fields of its own, so only those of the date filter go.
    for (const name of Object.keys(chosenRangeFields({}))) delete dateParams[name];
    if (isReloading) this.refreshWidgetData();
  }

  /** Runs a step of the user's that loads the records again. If that costs entries, it waits until they agree. */
  replaceRecords(step: () => void): void {
    leave(step, this.portlet?.content, true);
  }

  /** Shows another widget in place of one. */
  switchWidget(from: string, to: string, extraParams?: RequestParams): void {
    showDynamicWidget({
      widgetId: to,
      widgetIdSwitchFrom: from,
      widgetIdSwitchTo: to,
      extraParams,
      renderTo: 'CUSTOM',
      extraParamsHandler: (request: RequestParams) => apply(request, extraParams),
    });
  }

  updateTitle(title?: string): void {
    if (title) this.portlet?.setTitle?.(title);
  }

  getSelectedData(): unknown {
    return this.viewObj?.getSelectedData?.();
  }

  addClass(target: Element | undefined, className: string): void {
    if (!target) LOGGER.info(target, ' Target Should not be empty');
    else if (target.classList.contains(className)) {
      LOGGER.info(className, ' ClassName Already There..');
    } else target.classList.add(className);
  }

  removeClass(target: Element | undefined, className: string): void {
    if (!target) LOGGER.info(target, ' Target Should not be empty');
    else if (target.classList.contains(className)) target.classList.remove(className);
    else LOGGER.info(className, ' ClassName not There..');
  }
}

vq.lib.multiView = MultiView as unknown as typeof vq.lib.multiView;
