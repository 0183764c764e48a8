import type { Listener } from '#core/events/observable';
import { dataAction, systemCodes } from './dataAction';
import {
  action,
  hearFailure,
  layout,
  ownFields,
  quiet,
  shownView,
  systemView,
  widget,
} from './sharedSteps';
import type { RequestStep } from './viewRequest';

/** Marks a request that the app sends by itself. */
const piggyback: RequestStep = () => ({ __PIGGYBACKREQUEST: 'Y' });

const systemAction: RequestStep = () => dataAction(systemCodes);

/** A view whose metadata names no product or function has that of the system. */
const actionOrSystem: RequestStep = ({ viewMd = {} }) => {
  const {
    PRODUCT_CODE = systemCodes.PRODUCT_CODE,
    SUB_PRODUCT_CODE = systemCodes.SUB_PRODUCT_CODE,
    FUNCTION_CODE = systemCodes.FUNCTION_CODE,
  } = viewMd;
  return dataAction({ PRODUCT_CODE, SUB_PRODUCT_CODE, FUNCTION_CODE });
};

/** Leaves it to the server to find the product of the widget. */
const bareAction: RequestStep = () => {
  const { PAGE_CODE_TYPE, INPUT_ACTION } = dataAction();
  return { PAGE_CODE_TYPE, INPUT_ACTION };
};

const noInputProduct: RequestStep = (_view, request) => {
  delete request.INPUT_PRODUCT;
};

/** The handler returns the whole request, and can leave out fields. */
const handlerAnswer: RequestStep = ({ extraParamsHandler, scope }, request) => {
  const handler = extraParamsHandler as Listener | null | undefined;
  const answer = handler?.call(scope, request) ?? request;
  if (answer === request) return undefined;
  for (const field of Object.keys(request)) delete request[field];
  return answer;
};

const filterparams: RequestStep = (view) => view.filterparams;
const headerFilters: RequestStep = ({ mvh }, request) => mvh?.alterReqParams(request);

const ofShownView = [noInputProduct, widget, shownView, layout, hearFailure];
const addedToLoad = [handlerAnswer, filterparams, headerFilters];
const ofRecords = [actionOrSystem, widget, systemView, hearFailure, handlerAnswer, headerFilters];

/** What the views and the lookups of the desktop ask for. */
export const desktopRequests = {
  calendar: [quiet, actionOrSystem, ...ofShownView, ownFields, filterparams, ...addedToLoad],
  /** A grid builds this once, and completes it for each load. */
  grid: [quiet, action, ...ofShownView],
  gridLoad: [ownFields, ...addedToLoad],
  lookup: [action, widget, shownView, layout, ownFields],
  olderLookup: [bareAction, widget, ownFields],
  orgChart: [systemAction, widget, shownView, layout, hearFailure, handlerAnswer, headerFilters],
  records: [...ofRecords, quiet],
  template: [...ofRecords, piggyback],
};
