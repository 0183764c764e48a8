import { Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { guardButtons } from '../../common/screens/formGuard';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import type { IncidentRecord } from '../incidentRecord';
import { sendNotice } from '../notice/sendNotice';
import { openOrderForm } from '../raising/openNewIncident';
import { followSelection } from '../selection/selection';
import { showPolicyStrip } from '../workspace/details/policyStrip';
import { openWithSummary } from './againstParty';
import { currentActor } from './currentActor';
import { escalate } from './escalation';
import { printIncident } from './printIncident';
import { reassign } from './reassignment';
import { prepareResponse, respond } from './responding';
import { type ActionButton, actionButtons, usableActions } from './usableActions';

type Step = (incidentId: string, form: FormManager) => unknown;

const open =
  (formId: 'CLOSE_INCIDENT' | 'REJECT_INCIDENT'): Step =>
  (INCIDENT_ID) =>
    openIncidentForm(formId, { INCIDENT_ID });

const steps: Record<ActionButton, Step> = {
  RESPONSE_BTN: respond,
  CATEGORY_BTN: reassign,
  SENDSCN_BTN: sendNotice,
  ACTION_BTN: (_, form) => openWithSummary('ADMIN_ACTION_FORM', form),
  RECOMMEND_ACTION: (_, form) => openWithSummary('NOTIFICATION_MAIL_FORM', form),
  RECOMMEND_BTN: escalate,
  CLOSE_BTN: open('CLOSE_INCIDENT'),
  REJECT_BTN: open('REJECT_INCIDENT'),
  PRINT_BTN: printIncident,
  NEW_BTN: () => openOrderForm(),
};

/** The form takes these values from the incident under the same names. */
const sharedFields = [
  'INCIDENT_ID',
  'INCIDENT_FOR',
  'CREATED_BY',
  'OFFERING_TYPE',
  'PRE_REP_SELLER_QEV_ID',
  'MAKER_ROLE',
  'STATUS',
  'ORDER_NO',
] as const;

/** Holds the buttons for all that can be done about the selected incident. */
class IncidentForm extends Observable {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    super();
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.POST_FORM_RENDERER, () => {
      if (!vq.zav.SELECTED_INCIDENT) this.show({});
      followSelection('actions', fm, (incident) => this.show(incident));
    });
    for (const button of actionButtons) {
      fm.registerHandler(VFEC.CLICK, button, () => {
        const incidentId = String(fm.model.getValue('INCIDENT_ID') ?? '');
        void guardButtons(fm, [button], async () => steps[button](incidentId, fm));
      });
    }
  }

  private show(incident: IncidentRecord): void {
    const { fm } = this;
    for (const id of sharedFields) fm.model.setValue(id, incident[id] ?? '', true);
    fm.model.setValue('RAISED_AGINST_ROLE', incident.RAISED_AGAINST_ROLE ?? '', true);
    prepareResponse(fm);
    const usable = usableActions(currentActor(), incident);
    for (const button of actionButtons) fm.setVisibleFields([button], usable.includes(button));
    showPolicyStrip();
  }
}

registerForm('CLOSE_INCIDENT', { name: 'closeIncident' });
registerForm('REJECT_INCIDENT', { name: 'rejectIncident' });
VFLR.registerListener('INCIDENT_ACTION_FM', IncidentForm);
publish('vq.form.listeners.IncidentForm', IncidentForm);
