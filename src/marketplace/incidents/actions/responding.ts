import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';

declare global {
  interface VqZav {
    /** Holds what an answer tells of the selected incident. */
    respondTo?: ModelData;
  }
  var respondToSCN: typeof respondToNotice;
}

const respondedFields = [
  'INCIDENT_FOR',
  'CREATED_BY',
  'OFFERING_TYPE',
  'RAISED_AGINST_ROLE',
  'PRE_REP_SELLER_QEV_ID',
  'MAKER_ROLE',
  'STATUS',
];

/** Keeps what an answer needs, because links outside the form for actions open one too. */
export function prepareResponse({ model }: FormManager): void {
  vq.zav.respondTo = Object.fromEntries(respondedFields.map((id) => [id, model.getValue(id)]));
}

export const respond = (incidentId: string) =>
  openIncidentForm('RESPOND_FORM', { ...vq.zav.respondTo, INCIDENT_ID: incidentId });

const respondToNotice = (incidentId: string) =>
  openIncidentForm(
    'RESPOND_FORM',
    { ...vq.zav.respondTo, INCIDENT_ID: incidentId, RESPONSE_TO_SCN: 'Y' },
    { title: 'Respond to SCN' },
  );

registerForm('RESPOND_FORM');
globalThis.respondToSCN = respondToNotice;
