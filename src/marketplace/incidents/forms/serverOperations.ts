/*
 * Gives page scripts global functions that send a form under a set of codes, and handlers that
 * report the result. Each `process…` function leads to `send`, which posts the codes with the
 * encoded form values and passes an answer on to the callback its caller supplied. The four
 * handlers fit that callback: each is bound to one kind of outcome and leads to `showOutcome`.
 */
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import type { FormManager } from '#forms/manager/formManager';
import { sendChange } from '../../common/requests/sendRequest';
import { getValueForKey } from '../../common/session/settings';
import type { IncidentResult } from '../requests/askIncident';
import { type OutcomeKind, reloadFor, showOutcome } from './outcomes';

// Server scripts send forms of their own with these operations. The app's own go through `sendForm`.

interface Codes {
  action: string;
  functionCode: string;
  productCode: string;
  subProductCode: string;
  pageCodeType: string;
}

/** An outcome handler needs the form in order to close its window. */
type Callback = (answer: IncidentResult, form: FormManager) => void;

async function send(
  codes: Codes,
  form: FormManager,
  callback: Callback,
  fields: RequestParams = {},
): Promise<void> {
  // `fields` is spread last, so an entry with the same name as a code replaces it.
  const params = {
    INPUT_ACTION: codes.action,
    INPUT_FUNCTION_CODE: codes.functionCode,
    INPUT_PRODUCT: codes.productCode,
    INPUT_SUB_PRODUCT: codes.subProductCode,
    PAGE_CODE_TYPE: codes.pageCodeType,
    PRODUCT_NAME: 'VUSER',
    commentData: encode(form.getModelData()),
    ...fields,
  };
  // The function code alone decides what a reload covers: 'CREATE' refreshes the two incident
  // lists, and any other code is treated as an action on one incident. `creation` is declared
  // further down, which works because `send` is first called after the module has run.
  const kind = codes.functionCode === creation.functionCode ? 'creation' : 'action';
  const read = (answer: unknown) => answer as IncidentResult;
  const answer = await sendChange(params, read, () => reloadFor(kind, form));
  // Without an answer the callback is not called, so nothing here closes the form.
  if (answer) callback(answer, form);
}

const creation = {
  functionCode: 'CREATE',
  productCode: 'INCIDENTMGMT',
  subProductCode: 'INCIDENT',
  pageCodeType: 'INCIDENT_CREATE',
};

const outcomeHandler =
  (kind: OutcomeKind) =>
  (answer: IncidentResult, form?: FormManager): void =>
    showOutcome(kind, answer, form);

declare global {
  var postCommentSuccessHandler: ReturnType<typeof outcomeHandler>;
}

Object.assign(globalThis, {
  processResposeSubmit: (codes: Codes, form: FormManager, callback: Callback) =>
    void send(codes, form, callback),
  processCreateBidIncident: (action: string, form: FormManager, callback: Callback) =>
    void send({ action, ...creation }, form, callback),
  processCreateIncident: (action: string, form: FormManager, callback: Callback) =>
    void send({ action, ...creation }, form, callback, { VERSION: getValueForKey('incVersion') }),
  createBidIncidentSuccessHandler: outcomeHandler('creation'),
  postActionSuccessHandler: outcomeHandler('action'),
  postCommentSuccessHandler: outcomeHandler('comment'),
  postRecommendSuccessHandler: outcomeHandler('recommendation'),
});
