import { Lifetime } from '#core/components/lifetime';
import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { type FormSettings, openForm } from '../../common/forms/openForm';
import { areAlike } from '../../common/templateHelpers/operators';
import type { IncidentAction } from '../requests/incidentActions';
import type { OutcomeKind } from './outcomes';

interface IncidentForm {
  title: string;
  window?: DialogWindowConfig;
  containerId?: string;
  /** The button that sends the form. Only some containers have it. */
  submitId?: string;
  action?: IncidentAction;
  outcome?: OutcomeKind;
}

/** Only one of the forms that raise an incident is open at a time. */
const newIncident = {
  title: 'Create New Incident',
  window: { modalId: 'new_incident_form_modal' },
};

/** The forms about incidents: how each one opens, which action it sends, and how that ends. */
const forms = {
  INCIDENT_OPTION_FORM: newIncident,
  NEW_INCIDENT_FORM: {
    ...newIncident,
    submitId: 'INCIDENT_SUBMIT_BTN',
    action: 'CONTRACT_INCIDENT',
    outcome: 'creation',
  },
  INICDENT_BID_FORM: {
    ...newIncident,
    submitId: 'BID_SUBMIT_BTN',
    action: 'BID_INCIDENT',
    outcome: 'creation',
  },
  /** This form is part of its screen, without a window. */
  INCIDENT_PROD_FORM: {
    title: '',
    submitId: 'SUBMIT',
    action: 'PRODUCT_INCIDENT',
    outcome: 'report',
  },
  RESPOND_FORM: {
    title: 'Create Response',
    submitId: 'RESPOND_SUBMIT_BTN',
    action: 'RESPOND_INCIDENT',
    outcome: 'comment',
  },
  ATT_UPLOAD_FORM: { title: 'Add Attachment' },
  RECOMMENDATION_FORM: {
    title: 'Escalation',
    submitId: 'RECOMMEND_SUBMIT_BTN',
    action: 'ESCALATE_INCIDENT',
    outcome: 'recommendation',
  },
  CATEGORY_FORM: {
    title: 'Reassign incident',
    submitId: 'CATEGORY_SUBMIT_BTN',
    action: 'REASSIGN_INCIDENT',
    outcome: 'action',
  },
  SENDSCN_FORM: {
    title: 'Send SCN for incident -',
    window: { modalId: 'send_scn_modal' },
    submitId: 'SCN_SUBMIT_BTN',
    action: 'SEND_SCN',
    outcome: 'comment',
  },
  NOTIFICATION_MAIL_FORM: {
    title: 'Notify',
    containerId: 'NOTIFICATION_MAIL_FRM_CONT',
    action: 'SEND_NOTIFICATION',
    outcome: 'action',
  },
  ADMIN_ACTION_FORM: {
    title: 'Actions',
    submitId: 'ACTION_SUBMIT',
    action: 'AGAINST_SELLER',
    outcome: 'action',
  },
  TAKE_ACTION_FORM: {
    title: 'Actions',
    submitId: 'TAKE_ACTION_SUBMIT',
    action: 'TAKE_ACTION',
    outcome: 'action',
  },
  ACTION_AGAINST_BUYER_FORM: {
    title: 'Buyer Action',
    submitId: 'BUYER_ACTION_SUBMIT',
    action: 'AGAINST_BUYER',
    outcome: 'action',
  },
  CLOSE_INCIDENT: {
    title: 'Close Incident',
    submitId: 'ACTION_CLOSE',
    action: 'CLOSE_INCIDENT',
    outcome: 'action',
  },
  REJECT_INCIDENT: {
    title: 'Reject Incident',
    submitId: 'ACTION_REJECT',
    action: 'REJECT_INCIDENT',
    outcome: 'action',
  },
} satisfies Record<string, IncidentForm>;

export type IncidentFormId = keyof typeof forms;

export const incidentForms: Readonly<Record<IncidentFormId, IncidentForm>> = forms;

/** The forms that are open for one incident, with its id. Each counts from the press that opens it until it closes. */
const openForms = new Map<Lifetime, unknown>();

function noteForm(incidentId: unknown, opening: Promise<FormManager | undefined>): void {
  const stay = new Lifetime();
  openForms.set(stay, incidentId);
  stay.own(() => openForms.delete(stay));
  const end = () => stay.end();
  opening.then((form) => (form ? form.own(end) : end()), end);
}

/**
 * Runs a step that leads from an incident to another one. Behind a form for the first, the other would seem to be the
 * form's, so the step waits until all forms for the first have closed.
 */
export function whenNoForm(incidentId: string | undefined, step: () => void): void {
  const [stay] = [...openForms].find(([, id]) => areAlike(id, incidentId)) ?? [];
  if (!stay) {
    step();
    return;
  }
  const isStillHere = noteScreen();
  // A form also closes when the user leaves the screen, which has changed only after that.
  stay.own(() => void setTimeout(() => isStillHere() && whenNoForm(incidentId, step)));
}

/** Returns by which version of the incident the user decides. Behind the form, a newer one may show later. */
function shownVersion(incidentId: unknown): ModelData {
  const { INCIDENT_ID, STATE_VERSION } = vq.zav.SELECTED_INCIDENT ?? {};
  return STATE_VERSION && areAlike(INCIDENT_ID, incidentId) ? { STATE_VERSION } : {};
}

/** Opens one of the forms about incidents with these values. The title and window may differ. */
export function openIncidentForm(
  formId: IncidentFormId,
  values: ModelData = {},
  settings: Partial<Pick<FormSettings, 'title' | 'window'>> = {},
): Promise<FormManager | undefined> {
  const { title, window, containerId } = incidentForms[formId];
  const modelData = { ...shownVersion(values.INCIDENT_ID), ...values };
  const opening = openForm({
    formId,
    modelData,
    containerId,
    title: settings.title ?? title,
    window: { ...window, ...settings.window },
  });
  if (modelData.INCIDENT_ID) noteForm(modelData.INCIDENT_ID, opening);
  return opening;
}
