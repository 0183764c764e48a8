import type { Listener } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VWSH } from '#core/registries/widgetServices';
import type { RequestParams } from '#core/server/requestConfig';
import { ownGlobal } from '#core/values/ownGlobal';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { registerPanel } from '../building/registerPanel';
import { registerWidgetClass } from '../building/widgetFactory';
import type { Widget } from '../widget';
import { MultiView } from './multiView';

/** The events that are passed on to business code. The views themselves call the handlers of all others. */
const events = [
  VWEC.CELL_CLICK,
  VWEC.SWITCH_VIEW_CHANGE,
  VWEC.CONTEXT_CLICK,
  VWEC.DRILL_DOWN,
  VWEC.PREF_CHNG,
  VWEC.BBAR_BUTTON_CLICK,
  VWEC.NODE_CONTEXT_CLICK,
  VWEC.NODE_CLICK,
  VWEC.FLOW_CLICK,
  VWEC.EXPAND,
  VWEC.COLLAPSED,
  VWEC.CELL_DATA_CHANGE,
  VWEC.CELL_DBLCLICK,
  VWEC.HIGHLIGHT,
  VWEC.CTAPPBEFOREINITIALIZE,
  VWEC.CTAPPONDESTROY,
  VWEC.FORM_INITIALIZE,
  VWEC.FORM_BEFORE_INITIALIZE,
  VWEC.ORG_TEMPLATE_INITIALIZER,
  VWEC.ROW_CLICK,
  VWEC.ROW_DBLCLICK,
  VWEC.VERIFY_DATE,
];

/**
 * Handlers for events without one in business code. They open the menu of a record. A group has none, since its first
 * record would seem to stand for all. Neither has the root of a tree, or a node without a record.
 */
const usualHandlers: Record<string, Listener> = {
  [VWEC.CONTEXT_CLICK](this: unknown, _column, _value, record, event, isGroup) {
    if (!isGroup) ownGlobal('WUXCONTEXTMENU')?.getContextMenu?.(this, record, event);
  },
  [VWEC.NODE_CONTEXT_CLICK](this: unknown, _id, node, _hasData, event) {
    if (node?.parentNode) ownGlobal('WUXCONTEXTMENU')?.getContextMenu?.(this, node, event);
  },
};

/** Builds a single widget, and connects it with its business code. */
export class WidgetManager implements Widget {
  declare WIDGET_ID: string;
  height?: number;
  /** The widget's handlers for clicks on cells. */
  svcch: Record<string, unknown> = {};
  readonly mv: MultiView;

  constructor(entry: WidgetEntry) {
    Object.assign(this, entry);
    const { WIDGET_ID, VER_NO } = entry;
    this.mv = new MultiView({
      id: WIDGET_ID,
      versionNo: VER_NO,
      extraParamsHandler: this.getHandler(VWEC.EXTRA_PARAMS_HDLR) as (
        fields: RequestParams,
      ) => RequestParams | undefined,
      services: VWSH.getServiceList(WIDGET_ID) ?? {},
      // Business code has the panel as its `this`, and finds these there.
      ...{ svcch: this.svcch },
      listeners: Object.fromEntries(events.map((event) => [event, this.getHandler(event)])),
    });
    registerPanel(WIDGET_ID, this.mv);
  }

  /** Returns the handler of business code, which may register or replace it at any time. */
  getHandler(event: string) {
    const { WIDGET_ID } = this;
    return function (this: unknown, ...given: unknown[]): unknown {
      const handler = VWEH.getHandler(WIDGET_ID, event) ?? usualHandlers[event];
      return handler?.apply(this, given);
    };
  }

  setParentHeight(height: number): void {
    this.height = height;
    this.mv.setHeight(height);
  }
}

registerWidgetClass('single', WidgetManager);
publish('vq.widget.manager', WidgetManager);
