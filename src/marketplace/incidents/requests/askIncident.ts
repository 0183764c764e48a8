import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { sendChange, sendRequest } from '../../common/requests/sendRequest';
import { getValueForKey } from '../../common/session/settings';
import type { IncidentRecord } from '../incidentRecord';
import { type IncidentAction, incidentActions } from './incidentActions';

/** The result of an action on an incident. Each action adds fields of its own. */
export interface IncidentResult {
  responseCode?: string;
  /** The server's markup for the user. A dialog cleans it. */
  message?: string;
  INCIDENT_ID?: string;
  INCIDENT_DATA?: IncidentRecord[];
  [field: string]: unknown;
}

/** A report on an offer has parts of its own in its data, so it goes as one record. */
function dataFields(action: IncidentAction, data: object): RequestParams {
  if (action === 'PRODUCT_INCIDENT') {
    return {
      JSON_DATA: encode({ commentData: data }),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    };
  }
  const commentData = encode(data);
  return action === 'CONTRACT_INCIDENT'
    ? { commentData, VERSION: getValueForKey('incVersion') }
    : { commentData };
}

/** All values of a form, or the other data that the action needs, go to the server. */
function requestFor(action: IncidentAction, data: object): RequestParams {
  const { functionCode, subProduct, pageCode } = incidentActions[action];
  return {
    INPUT_ACTION: action,
    INPUT_FUNCTION_CODE: functionCode,
    INPUT_PRODUCT: 'INCIDENTMGMT',
    INPUT_SUB_PRODUCT: subProduct,
    PAGE_CODE_TYPE: pageCode,
    PRODUCT_NAME: 'VUSER',
    ...dataFields(action, data),
  };
}

/** Loads something about an incident. Resolves like `sendRequest`. */
export const askIncident = (
  action: IncidentAction,
  data: object,
): Promise<IncidentResult | undefined> =>
  sendRequest(requestFor(action, data)) as Promise<IncidentResult | undefined>;

/** Raises an incident, or takes a step in one. Resolves like `sendChange`. */
export const changeIncident = (
  action: IncidentAction,
  data: object,
  reload: () => void,
): Promise<IncidentResult | undefined> =>
  sendChange(requestFor(action, data), (answer) => answer as IncidentResult, reload);
