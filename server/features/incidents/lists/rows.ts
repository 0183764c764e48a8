import { INCIDENT_STATUSES, type Incident, type Step } from '../incident';
import { partyName } from '../records/contacts';
import { nameOfOfficer } from '../records/officers';
import { dayText, timeText } from '../records/times';

/** Returns the row of an incident for any list, without the fields that only its details need. */
export function incidentRow(incident: Incident) {
  const { thread, documents, recommendations, notice, INCIDENT_DETAILS, deciders, ...fields } =
    incident;
  const { INCIDENT_STATUS, REASON, CREATED_AT, ADMIN_SEVERITY, DCEO_ID } = incident;
  return {
    ...fields,
    MESSAGE: REASON,
    STATUS: INCIDENT_STATUS,
    STATUS_NAME: INCIDENT_STATUSES[INCIDENT_STATUS],
    /** The legend's classes are in lower case. */
    SEVERITY_CLASS: ADMIN_SEVERITY.toLowerCase(),
    INCIDENT_DATE: dayText(CREATED_AT),
    RAISED_BY: partyName(incident, 'RAISED_BY'),
    RAISED_AGAINST: partyName(incident, 'RAISED_AGAINST'),
    DCEO_NAME: nameOfOfficer(DCEO_ID),
  };
}

export const addresseesOf = (incident: Incident, { to }: Step): string =>
  to.map((party) => partyName(incident, party)).join(', ');

/** Returns a step for the incident's thread and for the list of all activities. */
export const stepRow = (incident: Incident, step: Step) => ({
  INCIDENT_ID: incident.INCIDENT_ID,
  MESSAGE: incident.REASON,
  RESPONSE_MESSAGE: step.message,
  RESPONSE_BY: step.by,
  RESPONSE_DATE: timeText(step.at),
  RESPONSED_USER_ROLE: step.role,
  RESPONSE_TYPE: step.type,
  RAISED_AGAINST_ROLE: incident.RAISED_AGAINST_ROLE,
  ADDRESSED_TO: addresseesOf(incident, step) || '--',
  INCIDENT_DATA: [{ STATUS: incident.INCIDENT_STATUS }],
  ACTION_DETAILS: step.action ? { ACTION_TYPE: step.action } : {},
  VERSION: incident.VERSION,
  DCEO_ID: incident.DCEO_ID,
});
