import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import { widgets } from '#workspace/widgets/widgets';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import type { IncidentRecord } from '../incidentRecord';
import { isLeaving, topics } from '../selection/selection';
import { widgetIds } from '../workspace/widgetIds';

declare global {
  interface VqZav {
    /** The selected incident's values for an answer. */
    respondTo?: ModelData;
  }
  var respondToSCN: typeof respondToNotice;
}

/** An answer has these fields of its incident under the same names. */
const sharedFields = [
  'INCIDENT_FOR',
  'CREATED_BY',
  'OFFERING_TYPE',
  'PRE_REP_SELLER_QEV_ID',
  'MAKER_ROLE',
  'STATUS',
] as const;

/** Returns the incident's values for the forms for actions and answers. */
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

/** The thread of the earlier incident stays on the screen until the next one has loaded, and also if that fails. */
const isLeft = (incidentId: string): boolean => {
  const { INCIDENT_ID } = vq.zav.SELECTED_INCIDENT ?? {};
  return !isEmpty(INCIDENT_ID) && String(INCIDENT_ID) !== String(incidentId);
};

async function respondToNotice(incidentId: string): Promise<void> {
  if (isLeaving()) return;
  if (isLeft(incidentId)) {
    widgets.getWidget(widgetIds.thread)?.refresh();
    return;
  }
  const { SCN_VERSION } = vq.zav.SELECTED_INCIDENT ?? {};
  const values = {
    ...vq.zav.respondTo,
    INCIDENT_ID: incidentId,
    RESPONSE_TO_SCN: 'Y',
    ...(SCN_VERSION && { SCN_VERSION }),
  };
  await openIncidentForm('RESPOND_FORM', values, { title: 'Respond to SCN' });
}

registerForm('RESPOND_FORM');
globalThis.respondToSCN = respondToNotice;
