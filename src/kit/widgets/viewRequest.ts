import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isFunction, isObject } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { dataAction } from './widgetRequest';

/** Stands for the widget as a whole, and hands on what its business code answers. */
interface RequestOwner {
  raiseEvent(event: string, given: unknown[]): unknown;
  getDefaultDateParams?(): RequestParams | undefined;
}

export interface RequestingView {
  widgetId: string;
  viewMd: ViewMetadata;
  multiView?: RequestOwner;
  /** A form that embeds the widget is the `this` of the handler. */
  scope?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  additionalParams?: unknown;
  /** Page and order of the view, which nobody else decides on. */
  own?: RequestParams;
}

type Step = (view: RequestingView, request: RequestParams) => unknown;

const event: Step = ({ multiView }, request) =>
  multiView?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, [request]);

const handler: Step = ({ extraParamsHandler, scope }, request) => {
  let answer: unknown;
  runSafely(() => {
    if (isFunction(extraParamsHandler))
      answer = (extraParamsHandler as Listener).call(scope, request);
  });
  return answer;
};

const extraParams: Step = (view) => view.extraParams;
const dates: Step = ({ multiView }) => multiView?.getDefaultDateParams?.();
const additionalParams: Step = (view) => view.additionalParams;
const own: Step = (view) => view.own;

const listSteps = [event, handler, extraParams, dates, own];

/** Each kind of view lets these complete its request, later ones over earlier ones. */
const steps = {
  list: listSteps,
  chart: listSteps,
  template: [event, handler, extraParams, dates, additionalParams, own],
  group: [handler, extraParams, dates, additionalParams],
  simpleList: [handler, extraParams, dates],
  hierarchy: [event],
  map: [],
} satisfies Record<string, Step[]>;

export type RequestKind = keyof typeof steps;

/** These ask for the records of the view that the user has saved, the others for those of the system's view. */
const usesSavedView: RequestKind[] = ['hierarchy', 'map'];

/** Returns what a view sends to get its records, in a binding that starts its widgets through the app loader. */
export function viewRequest(kind: RequestKind, view: RequestingView): RequestParams {
  const { widgetId, viewMd } = view;
  const request: RequestParams = {
    ...(kind === 'map' ? {} : { __LISTVIEW_REQUEST: 'Y' }),
    ...dataAction(viewMd),
    WIDGET_ID: widgetId,
    VIEW_ID: usesSavedView.includes(kind) ? viewMd.VIEW_ID : viewMd.SYSTEM_VIEW_ID,
  };
  // A handler may change the request in place, or return only the fields that it adds.
  for (const step of steps[kind] as Step[]) {
    const fields = step(view, request);
    if (isObject(fields)) Object.assign(request, fields);
  }
  return request;
}
