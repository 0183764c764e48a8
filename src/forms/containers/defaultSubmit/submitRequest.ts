import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import type { ActionSettings } from '../../contract/container';
import type { ModelData } from '../../model/modelData';
import { containerConstants } from '../containerConstants';

type Action = Omit<ActionSettings, 'buttonId' | 'containerId' | 'formObj'>;

/** How an action is sent, and which steps come between its first and its last request. */
export interface SubmitPlan {
  firstStatus?: string;
  requestType?: string;
  isConfirmPageRequired: boolean;
  /** The first request only checks the values, which are then sent a second time. */
  isSentTwice: boolean;
  needsPreConfirmation: boolean;
  /** The type of re-authentication, if the user has to enter a code. */
  reauthType?: string;
}

export const draftStatus = 'DR';
const checkStatus = 'PR';

export function planOf(action: Action, values: ModelData): SubmitPlan {
  const { PRE_CONFIRM_IND, REAUTH_TYPE } = action.eventPreProcessors ?? {};
  const needsPreConfirmation = PRE_CONFIRM_IND === 'Y';
  const asksForCode = !isEmpty(REAUTH_TYPE) && REAUTH_TYPE !== 'NA';
  const initiates = asksForCode && isEmpty(action.requestType);
  const ownType = initiates ? containerConstants.INITIATE : action.requestType;
  // If the form already contains a code, the user is not asked for one.
  const requestType = isEmpty(values.KEY_OTP) ? ownType : containerConstants.VALIDATE;
  const needsCode = asksForCode && requestType === containerConstants.INITIATE;
  const checksFirst = needsPreConfirmation || initiates;
  return {
    firstStatus: checksFirst ? checkStatus : action.txnStatus,
    requestType,
    isConfirmPageRequired: checksFirst || PRE_CONFIRM_IND === 'N',
    isSentTwice: checksFirst || needsCode,
    needsPreConfirmation,
    reauthType: needsCode ? REAUTH_TYPE : undefined,
  };
}

function signingFields({ eventPreProcessors }: Action, values: ModelData): RequestParams {
  const fields: RequestParams = {};
  if (!isEmpty(values.PARAM1)) fields.PARAM1 = values.PARAM1;
  if (!isEmpty(values.PARAM2)) fields.PARAM2 = values[eventPreProcessors?.ITEM_ID ?? ''] ?? '';
  return fields;
}

function dataFields(values: ModelData): RequestParams {
  const records = values[containerConstants.SELECTED_RECORDS];
  if (!isEmpty(records)) return { SELECTED_RECORDS: encode(records) };
  return {
    INPUT_MODE: containerConstants.CONFORM_SUBMIT,
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    JSON_DATA: encode(values),
  };
}

export const firstRequest = (
  action: Action,
  plan: SubmitPlan,
  values: ModelData,
): RequestParams => ({
  INPUT_TXN_STATUS: plan.firstStatus,
  REQUEST_TYPE: plan.requestType,
  INPUT_ACTION: action.actionCode,
  INPUT_FUNCTION_CODE: action.functionCode,
  INPUT_SUB_PRODUCT: action.subProdCode,
  INPUT_PRODUCT: action.productCode,
  PRODUCT_NAME: action.productCode,
  PAGE_CODE_TYPE: action.pageCode,
  INPUT_CHANNEL_ID: containerConstants.INPUT_CHANNEL_ID_VALUE,
  INPUT_CUST_TYPE: containerConstants.INPUT_CUST_TYPE_VALUE,
  ODTXNTYPE: containerConstants.ODTXNTYPE_VALUE,
  INPUT_CONFIRMATION: containerConstants.INPUT_CONFIRMATION_VALUE,
  IS_CONFORM_PAGE_REQD: String(plan.isConfirmPageRequired),
  ...signingFields(action, values),
  ...dataFields(values),
});

/**
 * The code is also sent as request fields, because a request with selected records contains no
 * values.
 */
export const lastRequest = (
  action: Action,
  plan: SubmitPlan,
  values: ModelData,
  code?: ModelData,
): RequestParams => ({
  ...firstRequest(action, plan, { ...values, ...code }),
  INPUT_TXN_STATUS: action.txnStatus,
  ...(code && { ...code, REQUEST_TYPE: containerConstants.VALIDATE }),
});
