/*
 * Answers the app's requests by looking up an action by name and wrapping its result as JSON. The
 * name comes from the request's fields, and the action gets these fields and the marketplace,
 * which holds the state. A request without a session is turned away first. A `RequestFault` from
 * the lookup or the action becomes a numbered fatal error for the app, while other errors go on to
 * the caller.
 */
import { appCatalogue, baseMetadata, deleteWorkspace, saveWorkspace } from './actions/appStore';
import { addApps, allApps, deleteApp } from './actions/apps';
import { contractHash } from './actions/contractHash';
import { fatalError, recordAnswer } from './actions/envelopes';
import { listData, widgetMetadata } from './actions/lists';
import { metadataSync } from './actions/metadataSync';
import { deleteView, saveView, viewDefinition } from './actions/savedViews';
import { changePreferences, userPreferences } from './actions/userPreferences';
import { type Answer, json } from './answer';
import type { Marketplace } from './marketplace';
import { RequestFault } from './orders';
import type { Fields, SampleRequest } from './request';

/** Gives the answer, or nothing when the server has none. */
type Action = (fields: Fields, marketplace: Marketplace) => object | undefined;

/**
 * The keys must match the text that `actionName` builds, including the spaces around the slash.
 * The seller's response to a cancellation is listed under `VDF_CODE` because it arrives as a
 * widget's data request, and `recordAnswer` gives it the form of one.
 */
const actions = new Map<string, Action>([
  ['APP_DETAILS / APPDETAILS_HYBRID', (_, { details }) => ({ JSON_MAP: details })],
  ['GET_USER_PREF / USER_PREF_CODE', userPreferences],
  ['UPDATE_USER_PREF / USER_PREF_CODE', changePreferences],
  ['ACTIVE_TOKEN / USER_PREF_CODE', () => ({})],
  ['GET_APPS / ALL_APPS', allApps],
  ['ADD_APPS / ALL_APPS', addApps],
  ['DELETE_APP / ALL_APPS', deleteApp],
  ['LOAD_NOTE / VARNEL_NOTES', () => ({ MESSAGE: 'Call Nagpur', NOTES_DATE: '@NOW@' })],
  ['SYNC_METADATA / METADATA_SYNC', metadataSync],
  ['GET_WIDGET_MD / VDF_CODE', baseMetadata],
  ['ACTION_APPSTORE_INIT_ACTION / WSDF_CODE', appCatalogue],
  ['ACTION_APPSTORE_SAVE / WSDF_CODE', saveWorkspace],
  ['ACTION_APPSTORE_DELETE / WSDF_CODE', deleteWorkspace],
  ['INIT_HEADER_ACTION / VDF_CODE', widgetMetadata],
  ['INIT_MULTI_HEADER_ACTION / VDF_CODE', widgetMetadata],
  ['INIT_DATA_ACTION / VDF_CODE', listData],
  ['INIT_VIEW / VDF_CODE', viewDefinition],
  ['PREF_SAVE_ACTION / WIDGET_PREFERENCE', saveView],
  ['PREF_DELETE_ACTION / WIDGET_PREFERENCE', deleteView],
  ['ACCEPT_ORDER / ZAV_FULFILMENT', ({ orderNo = '' }, { orders }) => orders.accept(orderNo)],
  [
    'DECLINE_ORDER / ZAV_FULFILMENT',
    ({ orderNo = '', rejectedReason = '' }, { orders }) => orders.decline(orderNo, rejectedReason),
  ],
  ['GET_CONTRACT_HASH / ZAV_FULFILMENT', contractHash],
  [
    'ORDER_CANCELLATION_SELLER_RESPONSE / VDF_CODE',
    ({ orderNo = '', user_response = '' }, { orders }) =>
      recordAnswer(orders.answerCancellation(orderNo, user_response)),
  ],
]);

/** An operation on a widget is a data request that names it in a field such as `LOG_API`. */
function actionName(fields: Fields): string {
  const { INPUT_ACTION = '', PAGE_CODE_TYPE = '' } = fields;
  // The first field whose name ends in `API` counts, so `LOG_API` and `ORDER_ACTION_API` both
  // work.
  const selector = Object.keys(fields).find((name) => name.endsWith('API'));
  const operation = selector && `${fields[selector]} / ${PAGE_CODE_TYPE}`;
  // Lists send such a field, too, along with their ordinary request for rows.
  const isOperation = operation && (actions.has(operation) || fields.__LISTVIEW_REQUEST !== 'Y');
  // An unknown operation keeps its own name unless the request is marked as a list's, so the
  // refusal names it: `VIEW_NOTHING / VDF_CODE`. A list's request falls back to its input action.
  return isOperation ? operation : `${INPUT_ACTION} / ${PAGE_CODE_TYPE}`;
}

function answerAction(fields: Fields, marketplace: Marketplace): object {
  const name = actionName(fields);
  const answer = actions.get(name)?.(fields, marketplace);
  // An empty object still counts as an answer; only a missing action or a missing result ends
  // here.
  if (!answer) throw new RequestFault(`Sample server has no answer for ${name}`);
  return answer;
}

export function controller(request: SampleRequest, marketplace: Marketplace): Answer {
  if (!marketplace.sessions.isSignedOn(request)) return json({ Status: 'Session invalid' });
  try {
    // Actions have to be synchronous: a promise would count as an answer, and its later failure
    // would miss this `catch`.
    return json(answerAction(request.fields, marketplace));
  } catch (error) {
    if (!(error instanceof RequestFault)) throw error;
    // The count goes up before it is used, so after four faults the next id is `R-5`.
    marketplace.faults += 1;
    return json(fatalError(error.message, `R-${marketplace.faults}`));
  }
}
