import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VWSH } from '#core/registries/widgetServices';
import type { RequestParams } from '#core/server/requestConfig';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { widgets } from '#workspace/widgets/widgets';
import { registerWidgetClass } from '../building/widgetFactory';
import type { Widget } from '../widget';
import { MultiView } from './multiView';

/** Business code hears these. The views ask for the handlers of all others themselves. */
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

/** Holds the panels of each widget that stand on the page, the newest last. */
const standing = new Map<string, MultiView[]>();

/** When the newest panel of a widget ends, business code reaches the one that is still there. */
function register(widgetId: string, panel: MultiView): void {
  standing.set(widgetId, [...(standing.get(widgetId) ?? []), panel]);
  widgets.setWidgetObject(widgetId, panel);
  panel.own(() => {
    const panels = standing.get(widgetId) ?? [];
    const rest = panels.filter((one) => one !== panel);
    const last = rest.at(-1);
    if (last) standing.set(widgetId, rest);
    else standing.delete(widgetId);
    if (last && panels.at(-1) === panel) widgets.setWidgetObject(widgetId, last);
  });
}

/** Builds a single widget, and connects it with its business code. */
export class WidgetManager implements Widget {
  declare WIDGET_ID: string;
  declare height?: number;
  /** Holds the widget's services for clicks on cells. */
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
      listeners: Object.fromEntries(events.map((event) => [event, this.getHandler(event)])),
    });
    register(WIDGET_ID, this.mv);
  }

  /** Business code may register its handler, or replace it, at any time. */
  getHandler(event: string) {
    const { WIDGET_ID } = this;
    return function (this: unknown, ...given: unknown[]): unknown {
      return VWEH.getHandler(WIDGET_ID, event)?.apply(this, given);
    };
  }

  setParentHeight(height: number): void {
    this.height = height;
    this.mv.setHeight(height);
  }
}

registerWidgetClass('single', WidgetManager);
publish('vq.widget.manager', WidgetManager);
