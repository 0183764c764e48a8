import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** What a view gives for its request. Each kind of view gives what its own steps read. */
export interface RequestingView {
  widgetId?: string;
  viewMd?: ViewMetadata;
  /** The view's own fields, such as its page and its order. */
  fields?: RequestParams;
  /** The layout that holds the view. Without it, the request names the one on show. */
  layoutId?: string;
  /** The pairs of the page's address, and what a launch has added to them. */
  uData?: object;

  /** Raises the events of the widget, on which business code answers. */
  viewConf?: WidgetOwner;
  /** Does so in a binding that starts its widgets through the app loader. */
  multiView?: {
    raiseEvent(event: string, given: unknown[]): unknown;
    getDefaultDateParams?(): RequestParams | undefined;
    columnFilters?: RequestParams;
  };
  /** A handler of the widget, or of the form that embeds it. */
  extraParamsHandler?: unknown;
  /** The `this` of the handler. */
  scope?: unknown;

  /** The frame knows the dates that the user has chosen. */
  portlet?: Pick<WidgetFrame, 'dateFilters'>;
  /** The header adds the dates and the filters that the user has set there. */
  mvh?: { alterReqParams(fields: RequestParams): RequestParams };
  extraParams?: unknown;
  additionalParams?: unknown;
  filterparams?: unknown;
}

/** Returns further fields for a request that has those of all earlier steps. A step may also change the request. */
export type RequestStep = (view: RequestingView, request: RequestParams) => unknown;

/**
 * Returns what a view sends to get its records. The steps of each kind of view stand in the table of its binding,
 * beside this file. Later ones win over earlier ones.
 */
export function viewRequest(steps: RequestStep[], view: RequestingView): RequestParams {
  const request: RequestParams = {};
  for (const step of steps) {
    const fields = step(view, request);
    if (isObject(fields)) Object.assign(request, fields);
  }
  return request;
}
