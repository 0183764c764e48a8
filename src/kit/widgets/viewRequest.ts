/*
 * Builds the request of a view by running the steps listed for its kind, in order, over one shared
 * object. A step can return fields, which are merged in, or change the object directly. Position
 * therefore decides two things: what a step finds in the request, and whose value remains when two
 * steps give the same field.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import {
  action,
  additionalParams,
  address,
  bareAction,
  codesIfEmpty,
  codesIfMissing,
  dates,
  extraParams,
  filterparams,
  firstAnswer,
  handlerAnswer,
  headerFilters,
  hearFailure,
  inputProductCode,
  layout,
  noInputProduct,
  ownFields,
  piggyback,
  quiet,
  type RequestingView,
  type Step,
  separateAnswers,
  shownView,
  systemAction,
  systemView,
  wholeAnswer,
  widget,
  widgetAnswer,
} from './requestSteps';

const ofShownView = [widget, shownView, layout, hearFailure];

const ofTouchScreen = [quiet, action, widget, systemView];
/**
 * The touch records put widgetAnswer before these and ownFields after them, so the view's own
 * fields win over additionalParams. The touch group has neither.
 */
const addedToWidget = [handlerAnswer, extraParams, dates, additionalParams];

/**
 * web.businessCode and web.address add the same two steps in opposite order. A field that both
 * steps give comes from separateAnswers in the first and from address in the second.
 */
const ofWebPage = [quiet, systemAction, noInputProduct, ...ofShownView];

const ofGrid = [quiet, action, noInputProduct, ...ofShownView];
/**
 * Unlike the grid's list, this one leaves out quiet, so desktop.records adds it at its end.
 */
const ofDesktop = [action, codesIfMissing, widget, systemView, hearFailure];

/** The steps in which each kind of view builds its request. Later ones win over earlier ones. */
const steps = {
  map: [dates, action, widget, shownView],
  chart: [quiet, ...ofShownView, dates, action, codesIfEmpty, inputProductCode, firstAnswer],
  chartAction: [quiet, action, codesIfEmpty, inputProductCode, ...ofShownView, dates, ownFields],

  'phone.list': [quiet, widget, shownView, ownFields, action, firstAnswer],
  'phone.records': [quiet, widget, systemView, dates, action, firstAnswer],

  'touch.records': [...ofTouchScreen, widgetAnswer, ...addedToWidget, ownFields],
  'touch.group': [...ofTouchScreen, ...addedToWidget],
  'touch.hierarchy': [quiet, action, widget, shownView, widgetAnswer],

  'web.map': ofWebPage,
  'web.businessCode': [...ofWebPage, address, separateAnswers],
  'web.address': [...ofWebPage, separateAnswers, address],
  'web.form': [separateAnswers, address],

  'desktop.grid': ofGrid,
  'desktop.gridLoad': [ownFields, wholeAnswer, filterparams, headerFilters],
  'desktop.calendar': [
    ...ofGrid,
    codesIfMissing,
    ownFields,
    filterparams,
    wholeAnswer,
    filterparams,
    headerFilters,
  ],
  'desktop.records': [...ofDesktop, wholeAnswer, headerFilters, quiet],
  'desktop.template': [...ofDesktop, wholeAnswer, headerFilters, piggyback],
  'desktop.orgChart': [systemAction, ...ofShownView, wholeAnswer, headerFilters],
  'desktop.lookup': [action, widget, shownView, layout, ownFields],
  'desktop.olderLookup': [bareAction, widget, ownFields],
} satisfies Record<string, Step[]>;

/**
 * The satisfies clause above keeps the exact keys, so a new entry becomes a valid kind by itself
 * and a misspelt kind does not compile.
 */
export type RequestKind = keyof typeof steps;

/** Returns what a view sends to get its records. */
export function viewRequest(kind: RequestKind, view: RequestingView): RequestParams {
  const request: RequestParams = {};
  for (const step of steps[kind] as Step[]) {
    // In desktop.calendar, filterparams stands on both sides of wholeAnswer: what it adds is in
    // the request when wholeAnswer runs, and is then written again over the answer.
    const fields = step(view, request);
    // A field that is present but undefined also overwrites an earlier value. A step that has
    // nothing to say must leave the field out.
    if (isObject(fields)) Object.assign(request, fields);
  }
  return request;
}
