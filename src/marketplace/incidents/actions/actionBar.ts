/*
 * Runs the action buttons of the incident form. `show` copies an incident into the form's model
 * and shows the buttons that `usableActions` allows the current user; it runs after rendering and
 * for the incidents that `followSelection` passes on. A click looks up its button in `steps` and
 * hands that action the incident number from the model, so the model has to keep up with the
 * selection.
 */
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { listenToForm } from '../../common/forms/formListener';
import { guardButtons } from '../../common/screens/formGuard';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import type { IncidentRecord } from '../incidentRecord';
import { sendNotice } from '../notice/sendNotice';
import { openOrderForm } from '../raising/openNewIncident';
import { followSelection, isLeaving } from '../selection/selection';
import { showPolicyStrip } from '../workspace/details/policyStrip';
import { openWithSummary } from './againstParty';
import { currentActor } from './currentActor';
import { escalate } from './escalation';
import { printIncident } from './printIncident';
import { reassign } from './reassignment';
import { respond, respondedValues } from './responding';
import { type ActionButton, actionButtons, usableActions } from './usableActions';

type IncidentAction = (incidentId: string, form: FormManager) => unknown;

const open =
  (formId: 'CLOSE_INCIDENT' | 'REJECT_INCIDENT'): IncidentAction =>
  (INCIDENT_ID) =>
    openIncidentForm(formId, { INCIDENT_ID });

/**
 * The Record type makes a button without an action a compile error.
 */
const steps: Record<ActionButton, IncidentAction> = {
  RESPONSE_BTN: respond,
  CATEGORY_BTN: reassign,
  SENDSCN_BTN: sendNotice,
  ACTION_BTN: (_, form) => openWithSummary('ADMIN_ACTION_FORM', form),
  RECOMMEND_ACTION: (_, form) => openWithSummary('NOTIFICATION_MAIL_FORM', form),
  RECOMMEND_BTN: escalate,
  CLOSE_BTN: open('CLOSE_INCIDENT'),
  REJECT_BTN: open('REJECT_INCIDENT'),
  PRINT_BTN: printIncident,
  // The wrapper keeps the incident number and the form from being passed on as arguments.
  NEW_BTN: () => openOrderForm(),
};

function show(fm: FormManager, incident: IncidentRecord): void {
  const { INCIDENT_ID = '', ORDER_NO = '' } = incident;
  // The empty defaults overwrite what an earlier incident left in the model. Both numbers come
  // last, so they win over responded values of the same name.
  const values = { ...respondedValues(incident), INCIDENT_ID, ORDER_NO };
  for (const [id, value] of Object.entries(values)) fm.model.setValue(id, value, true);
  const usable = usableActions(currentActor(), incident);
  // Each button is set by itself, so those that are no longer usable get hidden too.
  for (const button of actionButtons) fm.setVisibleFields([button], usable.includes(button));
  showPolicyStrip();
}

/** Makes the buttons of the form work, which has all actions for the selected incident. */
function attachActions(fm: FormManager): void {
  fm.registerHandler(VFEC.POST_FORM_RENDERER, () => {
    // An empty incident stands for no selection, for which an administrator gets no buttons.
    if (!vq.zav.SELECTED_INCIDENT) show(fm, {});
    followSelection('actions', fm, (incident) => show(fm, incident));
  });
  for (const button of actionButtons) {
    fm.registerHandler(VFEC.CLICK, button, () => {
      if (isLeaving()) return;
      const incidentId = String(fm.model.getValue('INCIDENT_ID') ?? '');
      // The async wrapper gives the guard a promise for actions that return none, and turns an
      // error thrown at once into a rejection.
      void guardButtons(fm, [button], async () => steps[button](incidentId, fm));
    });
  }
}

registerForm('CLOSE_INCIDENT', { name: 'closeIncident' });
registerForm('REJECT_INCIDENT', { name: 'rejectIncident' });
listenToForm('INCIDENT_ACTION_FM', attachActions, 'vq.form.listeners.IncidentForm');
