/*
 * Arranges the sources of a touch view's request into lists of steps. viewRequest runs a list from
 * left to right and merges what the steps return, so a source further right overwrites the same
 * field from one further left.
 */
import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import { isFunction } from '#core/values/kinds';
import { slotsIn } from '../../lists/filters/filterSlots';
import { addFilter } from '../../lists/filters/requestFields';
import { action, ownFields, quiet, shownView, systemView, widget } from './sharedSteps';
import type { RequestStep } from './viewRequest';

const widgetAnswer: RequestStep = ({ multiView }, request) =>
  multiView?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, [request]);

/**
 * A value that is no function counts as no handler. One that throws adds no fields, but what it
 * wrote into the request before that stays.
 */
const handlerAnswer: RequestStep = ({ extraParamsHandler: handler, scope }, request) =>
  runSafely(() => (isFunction(handler) ? (handler as Listener).call(scope, request) : undefined));

const extraParams: RequestStep = (view) => view.extraParams;
const dates: RequestStep = ({ multiView }) => multiView?.getDefaultDateParams?.();
const additionalParams: RequestStep = (view) => view.additionalParams;

/** They follow the filters of the other steps, which stay. */
const columnFilters: RequestStep = ({ multiView }, request) => {
  // addFilter works on the request itself. Returned fields would be merged by name and could
  // replace filters already there.
  for (const filter of slotsIn(multiView?.columnFilters ?? {})) addFilter(request, filter);
};

/**
 * The hierarchy and the map name the shown view instead of the system view, so they do not begin
 * with this list.
 */
const start = [quiet, action, widget, systemView];
const additions = [handlerAnswer, extraParams, dates, additionalParams];

/** What the views of the touch screens ask for. */
export const touchRequests = {
  group: [...start, ...additions, columnFilters],
  hierarchy: [quiet, action, widget, shownView, widgetAnswer],
  map: [action, widget, shownView],
  records: [...start, widgetAnswer, ...additions, ownFields, columnFilters],
};
