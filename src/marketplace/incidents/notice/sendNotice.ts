/*
 * Takes a request for a notice through three checks, each of which can end it: the incident's
 * state, the server's answer, and the severity in that answer. Only then does the form open, with
 * the answer as its `responseData`. The bare import of `./noticeForm` matters, because loading it
 * registers the form's handlers.
 */
import { bundleMarkup } from '#core/texts/bundleText';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { showDialogBox } from '../../common/screens/dialogBox';
import { ownText } from '../../common/values/ownText';
import { incidentForms, openIncidentForm } from '../forms/incidentForms';
import { askShowCause } from '../requests/askShowCause';
import { passesNow } from '../selection/selection';
import './noticeForm';
import { isMild, isTooEarly } from './noticeRules';

/** Opens a notice to the accused, filled with the server's proposal, or tells the user why none can be sent. */
export async function sendNotice(incidentId: string, actions: FormManager): Promise<void> {
  const isAllowed = await passesNow(incidentId, (incident) => !isTooEarly(incident));
  // Undefined is not a refusal: there is no verdict, so it ends without the message that false
  // brings.
  if (isAllowed === undefined) return;
  if (!isAllowed) {
    const text = 'SCN can not send when incident in following status In-Progress and Pending';
    showDialogBox('SUCCESS', 'Message', text);
    return;
  }
  const responseData = await askShowCause(actions);
  if (!responseData) return;
  const role = actions.model.getValue('RAISED_AGINST_ROLE');
  if (isMild(role, responseData)) {
    showDialogBox('SUCCESS', 'Information', bundleMarkup('fulfilment', 'SCN_MILD_MESSAGE'));
    return;
  }
  const title = `${ownText(incidentForms.SENDSCN_FORM.title)} ${htmlEncode(incidentId)}`;
  // The role keeps this spelling because the notice form reads it from its model under that name.
  const data = { INCIDENT_ID: incidentId, RAISED_AGINST_ROLE: role, TYPE: 'SEND_SCN' };
  await openIncidentForm('SENDSCN_FORM', { ...data, responseData }, { title });
}
