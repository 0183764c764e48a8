import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { guardButtons } from '../../common/screens/formGuard';
import { userDetails } from '../../common/session/userDetails';
import { changeIncident } from '../requests/askIncident';
import type { IncidentAction } from '../requests/incidentActions';
import { type IncidentFormId, incidentForms } from './incidentForms';
import { reloadFor, showOutcome } from './outcomes';

/** All other steps also send the user's role. */
const stepsWithoutRole: IncidentAction[] = [
  'CONTRACT_INCIDENT',
  'BID_INCIDENT',
  'PRODUCT_INCIDENT',
  'REASSIGN_INCIDENT',
];

const roleFor = (action: IncidentAction): ModelData =>
  stepsWithoutRole.includes(action) ? {} : { RESPONSED_USER_ROLE: userDetails.getUserType() };

/**
 * Sends the values of a form, and the added ones, for the action in the table of forms. The button is locked until
 * the request has ended. A success closes the form's window, if there is one, and refreshes the screen. Otherwise the
 * form stays as it is.
 */
export async function sendForm(form: FormManager, added: ModelData = {}): Promise<void> {
  const { submitId, action, outcome } = incidentForms[form.formId as IncidentFormId];
  if (!action || !outcome) return;
  if (!form.isFormValid()) return;
  await guardButtons(form, submitId ? [submitId] : [], async () => {
    const data = { ...form.getModelData(), ...added, ...roleFor(action) };
    const answer = await changeIncident(action, data, () => reloadFor(outcome, form));
    if (answer) showOutcome(outcome, answer, form);
  });
}
