/*
 * Gives the events of widgets constant names and shares them as an export, as the global `VWEC`
 * and under a long name. A value from here serves as the `event` of a handler in `VWEH`, where it
 * becomes part of the key: `CELL_CLICK` for the widget "W1" gives "W1_cellclick". A value can't be
 * derived from its name: `BEFORE_TEMPLATE_LOAD` is "beforeload", while `BEFORE_LOAD` is
 * "BEFORE_LOAD".
 */
import { publish } from './publish';

declare global {
  // Because of `as const`, members have literal types here. A misspelt name is a compile error in
  // typed code, but simply undefined in a script.
  var VWEC: typeof widgetEvents;
}

/** The events of widgets. Handlers are registered under these values, which are case-sensitive. */
const widgetEvents = {
  SWITCH_VIEW_CHANGE: 'switchviewchange',
  SWITCH_CHART_CHANGE: 'switchchartchange',
  CELL_CLICK: 'cellclick',
  DRILL_DOWN: 'drilldown',
  CONTEXT_CLICK: 'contextclick',
  GROUP_CONTEXT_CLICK: 'groupcontextclick',
  SELECTION_CHANGE: 'selectionchange',
  PREF_CHNG: 'preferencechange',
  NODE_CONTEXT_CLICK: 'nodecontextclick',
  NODE_CLICK: 'nodeClick',
  FLOW_CLICK: 'flowClick',
  EXPAND: 'widgetexpand',
  COLLAPSED: 'widgetcollapsed',
  EXTRA_PARAMS_HDLR: 'extraParamsHandler',
  HIGHLIGHT: 'highlight',
  MENUCLICK: 'menuclick',
  CELL_DATA_CHANGE: 'cellDataChangeHandler',
  BBAR_BUTTON_CLICK: 'bbuttonclick',
  INIT_APP: 'initapp',
  DESTROY_APP: 'destroyapp',
  AFTER_TEMPLATE_LOAD: 'aftertemplateload',
  BEFORE_TAB_CHANGE: 'BEFORE_TAB_CHANGE',
  WUX_CHANGE: 'wuxchange',
  WUX_CLICK: 'wuxclick',
  VQAPPBEFOREINITIALIZE: 'vqappbeforeinitialize',
  VQAPPONDESTROY: 'vqappondestroy',
  WIDGET_RENDERED: 'widgetrendered',
  FORM_INITIALIZE: 'forminitialized',
  FORM_BEFORE_INITIALIZE: 'formbeforeinitialize',
  ROW_CLICK: 'rowclick',
  ROW_DBLCLICK: 'rowdblclick',
  CELL_DBLCLICK: 'celldblclick',
  BEFORE_TEMPLATE_LOAD: 'beforeload',
  VERIFY_DATE: 'verifydate',
  BEFORE_DATA_LOAD: 'beforeDataLoad',
  AFTER_DATA_LOAD: 'afterDataLoad',
  ORG_TEMPLATE_INITIALIZER: 'orgtemplateinitializer',
  ROW_KEY_UP: 'rowKeyUpHandler',
  GROUP_CLICK: 'groupclick',
  GROUP_DBLCLICK: 'groupdblclick',
  PAGE_CHANGE: 'pagechange',
  CTAPPBEFOREINITIALIZE: 'ctappbeforeinitialize',
  CTAPPONDESTROY: 'ctappondestroy',
  SINGLE_CLICK: 'SINGLE_CLICK',
  FORM_LOADED: 'FORM_LOADED',
  DATA_MOD: 'DATA_MOD',
  DATA_LOADED: 'DATA_LOADED',
  GRAPH_DRILL_DOWN: 'GRAPH_DRILL_DOWN',
  FORM_MODE: 'FORM_MODE',
  CELL_ACTION: 'CELL_ACTION',
  GP_CONT_MENU_CLICK: 'GP_CONT_MENU_CLICK',
  GET_BUNDLE: 'GET_BUNDLE',
  DATA_LOAD: 'DATA_LOAD',
  CHILD_DEACTIVATE: 'CHILD_DEACTIVATE',
  CHILD_ACTIVATE: 'CHILD_ACTIVATE',
  BEFORE_LOAD: 'BEFORE_LOAD',
  BEFORE_DESTROY_APP: 'BEFORE_DESTROY_APP',
} as const;

export { widgetEvents as VWEC };

// The object is published without a holder, so scripts read
// `vq.core.app.event.constants.CELL_CLICK` without calling `getInstance`.
publish('vq.core.app.event.constants', widgetEvents);
globalThis.VWEC = widgetEvents;
