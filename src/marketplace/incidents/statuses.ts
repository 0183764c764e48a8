/** A state of an incident. */
interface IncidentStatus {
  /** The server's name for the state. */
  value: string;
  /** The text in the filters of lists. */
  label: string;
  /** The button that lists all incidents in this state. */
  buttonId: string;
}

const status = (value: string, label: string, buttonId: string): IncidentStatus => ({
  value,
  label,
  buttonId,
});

/** In the order in which filters offer them. */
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

/** The status that each button filters by. An empty one means all incidents. */
export const statusOfButton: ReadonlyMap<string, string> = new Map([
  ['ADM_INC_ALL_BTN', ''],
  ...incidentStatuses.map(({ buttonId, value }): [string, string] => [buttonId, value]),
]);

/** A settled incident can't be changed any more, and takes no more documents. */
export const isSettled = ({ STATUS = '' }: { STATUS?: string }): boolean =>
  ['Closed', 'Rejected'].includes(STATUS);
