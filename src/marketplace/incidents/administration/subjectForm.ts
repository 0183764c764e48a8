/*
 * Asks what a new incident is about and then opens the form for an order or a bid.
 */
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { closeForm } from '../../common/forms/openForm';
import { registerForm } from '../forms/registerForm';
import { openBidForm, openOrderForm } from '../raising/openNewIncident';

/** Opens the form for the chosen subject of the incident. */
function goOn(form: FormManager): void {
  if (!form.isFormValid()) return;
  // Read before the form closes, while its model is certainly in use. With any other value the
  // form just closes.
  const subject = form.model.getValue('INCIDENT_OPTION_RADIO');
  closeForm(form);
  if (subject === 'CONTRACT') void openOrderForm();
  if (subject === 'BID') void openBidForm();
}

registerForm('INCIDENT_OPTION_FORM', {
  name: 'incidentOptionForm',
  start: (form) => form.registerHandler(VFEC.CLICK, 'INCIDENT_OPTION_SUBMIT', () => goOn(form)),
});
