import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty, isFunction, isObject } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { addressFields } from './addressFields';
import { dataAction, systemCodes } from './dataAction';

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
export type Step = (view: RequestingView, request: RequestParams) => unknown;

// These say what the request is for.

/** Keeps the page uncovered, since the view has a mask of its own. */
export const quiet: Step = () => ({ __LISTVIEW_REQUEST: 'Y' });
/** Marks a request that the app sends by itself. */
export const piggyback: Step = () => ({ __PIGGYBACKREQUEST: 'Y' });
/** Lets the view hear of a failure, which the page tells the user. */
export const hearFailure: Step = () => ({ forceCallbacks: true });

export const widget: Step = ({ widgetId }) => ({ WIDGET_ID: widgetId });
export const shownView: Step = ({ viewMd }) => ({ VIEW_ID: viewMd?.VIEW_ID });
/** A saved view has the records of the view from which it was made. */
export const systemView: Step = ({ viewMd }) => ({ VIEW_ID: viewMd?.SYSTEM_VIEW_ID });
export const layout: Step = ({ layoutId }) => ({
  LAYOUT_ID: layoutId ?? workspaceMetadata.getCurrentLayoutId(),
  WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
});

export const action: Step = ({ viewMd }) => dataAction(viewMd);
export const systemAction: Step = () => dataAction(systemCodes);
/** Leaves it to the server to find the product of the widget. */
export const bareAction: Step = () => {
  const { PAGE_CODE_TYPE, INPUT_ACTION } = dataAction();
  return { PAGE_CODE_TYPE, INPUT_ACTION };
};

const systemCodesFor =
  (isLacking: (code: unknown) => boolean): Step =>
  (_view, request) =>
    Object.fromEntries(
      Object.entries(dataAction(systemCodes)).filter(
        ([field]) => field in request && isLacking(request[field]),
      ),
    );

/** A view whose metadata names no product or function has that of the system. */
export const codesIfMissing = systemCodesFor((code) => code === undefined);
export const codesIfEmpty = systemCodesFor(isEmpty);

export const noInputProduct: Step = (_view, request) => {
  delete request.INPUT_PRODUCT;
};
export const inputProductCode: Step = (_view, { PRODUCT_NAME }) => ({
  INPUT_PRODUCT_CODE: PRODUCT_NAME,
});

// Business code adds these. It may also write into the request that it gets.

/** Several may listen to the widget. The first that answers decides. */
export const firstAnswer: Step = ({ viewConf }, request) =>
  viewConf?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, request).find((answer) => !isEmpty(answer));

export const widgetAnswer: Step = ({ multiView }, request) =>
  multiView?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, [request]);

/** Here business code gets an empty record. Where several give the same field, the first decides. */
export const separateAnswers: Step = ({ viewConf }) => {
  const fields: RequestParams = {};
  const answers = viewConf?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, fields) ?? [];
  return Object.assign(fields, ...answers.filter(isObject).reverse());
};

export const handlerAnswer: Step = ({ extraParamsHandler: handler, scope }, request) => {
  let answer: unknown;
  runSafely(() => {
    if (isFunction(handler)) answer = (handler as Listener).call(scope, request);
  });
  return answer;
};

/** Here the handler returns the whole request, and can leave out fields. */
export const wholeAnswer: Step = ({ extraParamsHandler, scope }, request) => {
  const handler = extraParamsHandler as Listener | null | undefined;
  const answer = handler?.call(scope, request) ?? request;
  if (answer === request) return undefined;
  for (const field of Object.keys(request)) delete request[field];
  return answer;
};

// The view, its user and whoever opened it add these.

export const ownFields: Step = ({ fields }) => fields;
export const address: Step = ({ uData }) => addressFields(uData);
export const dates: Step = ({ portlet, multiView }) =>
  portlet?.dateFilters ?? multiView?.getDefaultDateParams?.();
export const headerFilters: Step = ({ mvh }, request) => mvh?.alterReqParams(request);
export const extraParams: Step = (view) => view.extraParams;
export const additionalParams: Step = (view) => view.additionalParams;
export const filterparams: Step = (view) => view.filterparams;
