import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { apply } from '#core/values/copy';
import { isObject } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';

/** A field that shows a widget has these. */
export interface WidgetHost {
  widgetId?: string;
  app?: WidgetApp;
  raiseFormEvent(event: string, ...values: unknown[]): unknown;
}

/** The way of one event from a widget to the form's listener. */
interface Route {
  from: keyof typeof VWEC;
  to: string;
  /** The indexes of the arguments that the form's handler gets. */
  takes: number[];
  /** The handler's result is merged into the first argument, which goes back to the widget. */
  merges?: boolean;
  /** Leaves out the widget's own handler, which the widget's store calls. */
  isForFormOnly?: boolean;
}

/** The routes by the names of the field's operations that use them. */
export type Routes = Record<string, Route>;

const firstThree = [0, 1, 2];
const parameters = { takes: [0], merges: true };

const taps = {
  cellclick: { from: 'CELL_CLICK', to: VFEC.WIDGET_CELL_CLICK, takes: firstThree },
  celldblclick: { from: 'CELL_DBLCLICK', to: 'wuxwidgetcellDblclick', takes: firstThree },
  rowclick: { from: 'ROW_CLICK', to: VFEC.WIDGET_ROW_CLICK, takes: firstThree },
  rowdblclick: { from: 'ROW_DBLCLICK', to: 'wuxwidgetrowDblclick', takes: firstThree },
} satisfies Routes;

const dataChange = { from: 'CELL_DATA_CHANGE', to: VFEC.WIDGET_CELL_DATA_CHANGE } as const;

export const panelRoutes = {
  ...taps,
  cellDataChange: { ...dataChange, takes: [0, 1, 2, 3] },
  extraParamsHandler: { from: 'EXTRA_PARAMS_HDLR', to: VFEC.EXTRA_PARAMS_HDLR, ...parameters },
  beforeLoadHandler: { from: 'BEFORE_TEMPLATE_LOAD', to: 'beforetemplateload', ...parameters },
} satisfies Routes;

export const carouselRoutes = {
  ...taps,
  cellDataChange: { ...dataChange, takes: [2] },
  extraParamsHandler: { from: 'EXTRA_PARAMS_HDLR', to: VFEC.BEFORE_LOAD, ...parameters },
  beforeLoadHandler: {
    from: 'BEFORE_DATA_LOAD',
    to: VFEC.BEFORE_LOAD,
    isForFormOnly: true,
    ...parameters,
  },
} satisfies Routes;

/** The widget's own handler runs first. Its result is not used. */
function passOn(host: WidgetHost, route: Route, given: unknown[]): unknown {
  const { from, to, takes, merges, isForFormOnly } = route;
  if (!isForFormOnly) VWEH.getHandler(host.widgetId ?? '', VWEC[from])?.apply(host.app, given);
  const result = host.raiseFormEvent(to, ...takes.map((position) => given[position]));
  if (!merges) return undefined;
  const [params] = given;
  return isObject(params) && isObject(result) ? apply(params, result) : params;
}

/** Returns one operation for each route, to be put onto the prototype of a field class. */
export function operationsOf(routes: Routes): Record<string, Listener> {
  const operation = (route: Route) =>
    function (this: WidgetHost, ...given: unknown[]) {
      return passOn(this, route, given);
    };
  return Object.fromEntries(
    Object.entries(routes).map(([name, route]) => [name, operation(route)]),
  );
}

/** Takes the widget's events for a field whose class has the operations of these routes. */
export function takeEvents(host: WidgetHost, app: WidgetApp, routes: Routes): void {
  app.setEnableEvents(false);
  for (const [name, { from }] of Object.entries(routes)) {
    app.attachHandlerFor(VWEC[from], host, from, Reflect.get(host, name));
  }
}
