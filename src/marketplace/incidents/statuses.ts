/** Describes a state of an incident. */
interface IncidentStatus {
  /** Is the server's name for it. */
  value: string;
  /** Names it in the filters of lists. */
  label: string;
  /** Lists all incidents in this state. */
  buttonId: string;
}

const status = (value: string, label: string, buttonId: string): IncidentStatus => ({
  value,
  label,
  buttonId,
});

/** Lists the states in the order in which filters offer them. */
export const incidentStatuses = [
  status('Pending', 'Pending', 'ADM_PENDING_BTN'),
  status('In-Progress', 'In-Progress', 'ADM_INPROGRESS_BTN'),
  status('SCNSENT', 'SCN Sent', 'ADM_SEND_SCN_BTN'),
  status('RESPONDED_TO_SCN', 'Responded to SCN', 'ADM_RESPOND_SCN_BTN'),
  status('EscalatedToZav', 'Escalated', 'ADM_ESCALATED_BTN'),
  status('TOOK_ACTION', 'Action Taken', 'ADM_TOOK_ACTION_BTN'),
  status('RECOMMEND_ACTION', 'Action Recommended', 'ADM_RECOMMEND_BTN'),
  status('Rejected', 'Rejected', 'ADM_REJECT_BTN'),
  status('Closed', 'Closed', 'ADM_CLOSE_BTN'),
];

/** Maps each status button to what the server lists for it. No status stands for all incidents. */
export const statusOfButton: ReadonlyMap<string, string> = new Map([
  ['ADM_INC_ALL_BTN', ''],
  ...incidentStatuses.map(({ buttonId, value }): [string, string] => [buttonId, value]),
]);

/** Nothing can be changed on an incident that has ended, and it takes no more documents. */
export const isSettled = ({ STATUS = '' }: { STATUS?: string }): boolean =>
  ['Closed', 'Rejected'].includes(STATUS);
