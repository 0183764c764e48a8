import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';

declare global {
  interface VqCore {
    appEventsProvider: typeof appEventsProvider;
    appEventRegistry: typeof AppEventRegistry;
  }
}

/**
 * The events for the start and the end of a widget have two names each. Business code uses both.
 */
const baseEvents = [
  VWEC.BBAR_BUTTON_CLICK,
  VWEC.PREF_CHNG,
  VWEC.SWITCH_VIEW_CHANGE,
  VWEC.EXTRA_PARAMS_HDLR,
  VWEC.EXPAND,
  VWEC.COLLAPSED,
  VWEC.CTAPPBEFOREINITIALIZE,
  VWEC.CTAPPONDESTROY,
  VWEC.VQAPPBEFOREINITIALIZE,
  VWEC.VQAPPONDESTROY,
];

const listEvents = [
  VWEC.CELL_CLICK,
  VWEC.CONTEXT_CLICK,
  VWEC.SELECTION_CHANGE,
  VWEC.VERIFY_DATE,
  VWEC.AFTER_TEMPLATE_LOAD,
  VWEC.CELL_DATA_CHANGE,
  VWEC.BEFORE_TEMPLATE_LOAD,
  VWEC.BEFORE_TAB_CHANGE,
  VWEC.ROW_CLICK,
];

const groupEvents = [
  VWEC.CELL_CLICK,
  VWEC.CONTEXT_CLICK,
  VWEC.VERIFY_DATE,
  VWEC.AFTER_TEMPLATE_LOAD,
  VWEC.ROW_CLICK,
];

const ownEvents: Record<string, string[]> = {
  LIST: listEvents,
  PAGING: listEvents,
  PROPERTY: listEvents,
  CLASSIC_GRID: listEvents,
  ADVGROUP: groupEvents,
  GROUP: groupEvents,
  FORM: [VWEC.FORM_INITIALIZE, VWEC.FORM_BEFORE_INITIALIZE],
  TREE: [VWEC.NODE_CLICK, VWEC.NODE_CONTEXT_CLICK, VWEC.FLOW_CLICK, VWEC.BEFORE_TEMPLATE_LOAD],
  CHART: [VWEC.DRILL_DOWN],
  ORG: [
    VWEC.ROW_CLICK,
    VWEC.FLOW_CLICK,
    VWEC.GROUP_CLICK,
    VWEC.GROUP_DBLCLICK,
    VWEC.CONTEXT_CLICK,
    VWEC.GROUP_CONTEXT_CLICK,
    VWEC.BEFORE_TEMPLATE_LOAD,
  ],
  TEMPLATE: [
    VWEC.AFTER_TEMPLATE_LOAD,
    VWEC.BEFORE_TEMPLATE_LOAD,
    VWEC.EXTRA_PARAMS_HDLR,
    VWEC.CELL_CLICK,
    VWEC.ROW_CLICK,
    VWEC.CELL_DATA_CHANGE,
  ],
  EMPTY: [],
  MAP: [VWEC.AFTER_DATA_LOAD],
  IFRAME: [],
  ADS: [],
  APP: [],
};

const events = new Map(
  Object.entries(ownEvents).map(([viewType, own]) => [viewType, [...own, ...baseEvents]]),
);

/** Returns the events that a widget can raise. They depend on its view. */
export const appEventsProvider = {
  getEventMappingForViews: (viewType: string): string[] | undefined => events.get(viewType),
};

interface AppEventConfig {
  viewType: string;
  widgetId: string;
  viewId?: string;
}

/**
 * Connects a widget's view with the handlers of business code, and with the widget's multi-view.
 */
export class AppEventRegistry {
  private multiView: unknown;

  constructor(private readonly config: AppEventConfig) {}

  /** Business code may register handlers at any time, so they are looked up at each call. */
  getEventHandlerMap(): Record<string, Listener> {
    const { viewType, widgetId } = this.config;
    const handlers: Record<string, Listener> = {};
    for (const event of appEventsProvider.getEventMappingForViews(viewType) ?? []) {
      const handler = VWEH.getHandler(widgetId, event);
      if (handler) handlers[event] = handler;
    }
    return handlers;
  }

  get eventHandlerMap(): Record<string, Listener> {
    return this.getEventHandlerMap();
  }

  setMVObj(multiView: unknown): void {
    this.multiView = multiView;
  }

  getMVObj(): unknown {
    return this.multiView;
  }

  get mvObj(): unknown {
    return this.multiView;
  }
}

vq.core.appEventsProvider = appEventsProvider;
vq.core.appEventRegistry = AppEventRegistry;
