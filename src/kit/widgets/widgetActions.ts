import { APILauncher, type EventEntry } from '#core/bus/apiLauncher';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { VWEC } from '#core/registries/widgetEvents';
import { decode } from '#core/values/encoding';
import type { WidgetApp } from '#workspace/contract/widgetApp';

/**
 * A view or a frame can raise these events on its widget. The list leaves out those whose handlers
 * the store, the tabs and the widget's start call themselves.
 */
export const widgetEventKeys = [
  'VQAPPBEFOREINITIALIZE',
  'VQAPPONDESTROY',
  'WIDGET_RENDERED',
  'BEFORE_TEMPLATE_LOAD',
  'AFTER_TEMPLATE_LOAD',
  'EXTRA_PARAMS_HDLR',
  'ROW_CLICK',
  'ROW_DBLCLICK',
  'ROW_KEY_UP',
  'CELL_CLICK',
  'CELL_DBLCLICK',
  'CELL_DATA_CHANGE',
  'CONTEXT_CLICK',
  'GROUP_CLICK',
  'GROUP_DBLCLICK',
  'GROUP_CONTEXT_CLICK',
  'NODE_CLICK',
  'FLOW_CLICK',
  'DRILL_DOWN',
  'SELECTION_CHANGE',
  'PAGE_CHANGE',
  'VERIFY_DATE',
  'SWITCH_VIEW_CHANGE',
  'SWITCH_CHART_CHANGE',
  'PREF_CHNG',
  'EXPAND',
  'COLLAPSED',
  'BBAR_BUTTON_CLICK',
  'FORM_INITIALIZE',
  'FORM_BEFORE_INITIALIZE',
] as const satisfies (keyof typeof VWEC)[];

/** Runs what business code has registered for an event, else what the widget's configuration says. */
export function runEventAction(
  {
    WIDGET_ID,
    JSON_STRING,
    CONFIG_TYPE,
  }: Pick<WidgetApp, 'WIDGET_ID' | 'JSON_STRING' | 'CONFIG_TYPE'>,
  event: string,
  jsonKey: string,
  given: unknown[],
  scope: unknown,
): unknown {
  const handler = VWEH.getHandler(WIDGET_ID, event);
  if (handler) return handler.apply(scope, given);
  if (!JSON_STRING) return undefined;
  const { events } = decode(JSON_STRING) as { events?: Record<string, EventEntry[]> };
  const action = events?.[jsonKey];
  return action && APILauncher(WIDGET_ID, CONFIG_TYPE, action);
}
