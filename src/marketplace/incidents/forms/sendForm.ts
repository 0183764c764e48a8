import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { showFirstError } from '../../common/forms/showFirstError';
import { guardButtons } from '../../common/screens/formGuard';
import { userDetails } from '../../common/session/userDetails';
import { askIncident } from '../requests/askIncident';
import type { IncidentAction } from '../requests/incidentActions';
import { type IncidentFormId, incidentForms } from './incidentForms';
import { showOutcome } from './outcomes';

/** All other steps name the role in which the user takes them. */
const stepsWithoutRole: IncidentAction[] = [
  'CONTRACT_INCIDENT',
  'BID_INCIDENT',
  'PRODUCT_INCIDENT',
  'REASSIGN_INCIDENT',
];

const roleFor = (action: IncidentAction): ModelData =>
  stepsWithoutRole.includes(action) ? {} : { RESPONSED_USER_ROLE: userDetails.getUserType() };

/**
 * Sends the values of a form, and those that are added, for the action in the table of forms. Its button
 * works again when the request has ended. A good answer closes the form's window, if it has one, and
 * refreshes the screen. Otherwise the form stays as it is.
 */
export async function sendForm(form: FormManager, added: ModelData = {}): Promise<void> {
  const { submitId, action, outcome } = incidentForms[form.formId as IncidentFormId];
  if (!action || !outcome) return;
  if (!form.isFormValid()) {
    showFirstError(form);
    return;
  }
  await guardButtons(form, submitId ? [submitId] : [], async () => {
    const data = { ...form.getModelData(), ...added, ...roleFor(action) };
    const answer = await askIncident(action, data);
    if (answer) showOutcome(outcome, answer, form);
  });
}
