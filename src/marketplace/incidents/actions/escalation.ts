/*
 * Handles the escalation of an incident. `escalate` has `passesNow` apply the rule for the current
 * user, and then opens the recommendation form or explains in a dialog why it is too early. The
 * form shows and sends an offer's number for one type of recommendation only.
 */
import { vq } from '#core/root';
import { bundleMarkup } from '#core/texts/bundleText';
import { format } from '#core/values/format';
import { htmlEncode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { showDialogBox } from '../../common/screens/dialogBox';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import { passesNow } from '../selection/selection';
import { currentActor } from './currentActor';
import { mayEscalate } from './usableActions';

/** Opens the form, or tells the user on which day escalation becomes possible. */
export async function escalate(incidentId: string): Promise<void> {
  const isAllowed = await passesNow(incidentId, (one) => mayEscalate(currentActor(), one));
  // Undefined is neither yes nor no, so nothing opens and nothing is said. Without this line it
  // would count as a refusal and show the dialog.
  if (isAllowed === undefined) return;
  if (isAllowed) {
    await openIncidentForm('RECOMMENDATION_FORM', { INCIDENT_ID: incidentId });
    return;
  }
  const text = bundleMarkup('fulfilment', 'ESCALATE_ALLOW_DAYS');
  const { ESCALATE_ALLOW_DATE, ADMIN_SEVERITY } = vq.zav.SELECTED_INCIDENT ?? {};
  // The order counts: `format` gets the date first and the severity second.
  const facts = [ESCALATE_ALLOW_DATE, ADMIN_SEVERITY].map(htmlEncode);
  showDialogBox('SUCCESS', 'Information', format(text, ...facts));
}

/** Only the removal of an offer needs the offer's number. */
const concernsOffer = ({ model }: FormManager): boolean =>
  model.getValue('RECOMMENDATION_TYPE') === 'DISABLE_PRODUCT';

registerForm('RECOMMENDATION_FORM', {
  name: 'recommendForm',
  start(form) {
    const arrange = () => form.setVisibleFields(['PRODUCT_NO'], concernsOffer(form));
    // The first arrangement suits the type with which the form opens, before any change.
    form.registerHandler(VFEC.POST_FORM_RENDERER, arrange);
    form.registerHandler(VFEC.CHANGE, 'RECOMMENDATION_TYPE', arrange);
  },
  // A number typed before the type was changed may still be in the hidden field. It is sent as ''
  // then, as is a missing one.
  complete: (form) => ({
    PRODUCT_NO: (concernsOffer(form) && form.model.getValue('PRODUCT_NO')) || '',
  }),
});
