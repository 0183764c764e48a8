import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import type { ModelData } from '#forms/model/modelData';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import type { IncidentRecord } from '../incidentRecord';
import { isLeaving, topics } from '../selection/selection';

declare global {
  interface VqZav {
    /** Holds what an answer tells of the selected incident. */
    respondTo?: ModelData;
  }
  var respondToSCN: typeof respondToNotice;
}

/** An answer repeats these fields of its incident under the same names. */
const sharedFields = [
  'INCIDENT_FOR',
  'CREATED_BY',
  'OFFERING_TYPE',
  'PRE_REP_SELLER_QEV_ID',
  'MAKER_ROLE',
  'STATUS',
] as const;

/** Returns what the forms for actions and answers tell of an incident. */
export const respondedValues = (incident: IncidentRecord): ModelData => ({
  ...Object.fromEntries(sharedFields.map((id) => [id, incident[id] ?? ''])),
  RAISED_AGINST_ROLE: incident.RAISED_AGAINST_ROLE ?? '',
});

// On a phone the form for actions is gone while the user replies to a notice in another tab.
MessageBus.subscribe(topics.actions, 'responding', undefined, (incident: IncidentRecord) => {
  vq.zav.respondTo = respondedValues(incident);
});

export const respond = (incidentId: string) =>
  openIncidentForm('RESPOND_FORM', { ...vq.zav.respondTo, INCIDENT_ID: incidentId });

async function respondToNotice(incidentId: string): Promise<void> {
  if (isLeaving()) return;
  const values = { ...vq.zav.respondTo, INCIDENT_ID: incidentId, RESPONSE_TO_SCN: 'Y' };
  await openIncidentForm('RESPOND_FORM', values, { title: 'Respond to SCN' });
}

registerForm('RESPOND_FORM');
globalThis.respondToSCN = respondToNotice;
