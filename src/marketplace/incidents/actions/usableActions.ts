import type { IncidentRecord } from '../incidentRecord';
import { isSettled } from '../statuses';

export interface Actor {
  userId: string;
  isAdmin: boolean;
  /** The groups of an administrator that restrict the actions. */
  isHelpDesk: boolean;
  isViewer: boolean;
}

/** The buttons below the details of an incident. */
export const actionButtons = [
  'RESPONSE_BTN',
  'CATEGORY_BTN',
  'SENDSCN_BTN',
  'ACTION_BTN',
  'RECOMMEND_ACTION',
  'RECOMMEND_BTN',
  'CLOSE_BTN',
  'REJECT_BTN',
  'PRINT_BTN',
  'NEW_BTN',
] as const;

export type ActionButton = (typeof actionButtons)[number];

const partyButtons: ActionButton[] = ['RESPONSE_BTN', 'RECOMMEND_BTN', 'PRINT_BTN', 'NEW_BTN'];

/** These actions change nothing, so they are always possible. */
const lastingButtons: ActionButton[] = ['PRINT_BTN', 'NEW_BTN'];

function buttonsOf(actor: Actor, incident: IncidentRecord): readonly ActionButton[] {
  if (actor.isViewer) return ['PRINT_BTN'];
  if (actor.isHelpDesk) return ['RESPONSE_BTN', 'PRINT_BTN'];
  if (actor.isAdmin) {
    const isAgainstSeller = incident.RAISED_AGAINST_ROLE === 'SELLER';
    return actionButtons.filter((button) => button !== 'ACTION_BTN' || isAgainstSeller);
  }
  return incident.CREATED_BY === actor.userId ? [...partyButtons, 'CLOSE_BTN'] : partyButtons;
}

/** Returns the buttons that a user sees for an incident. */
export function usableActions(actor: Actor, incident: IncidentRecord): readonly ActionButton[] {
  if (!incident.INCIDENT_ID) return [];
  const buttons = buttonsOf(actor, incident);
  return isSettled(incident) ? buttons.filter((one) => lastingButtons.includes(one)) : buttons;
}

/** The help desk and the viewers add no documents, and a settled incident takes no more. */
export const mayAttach = (actor: Actor, incident: IncidentRecord): boolean =>
  Boolean(incident.INCIDENT_ID) && !isSettled(incident) && !actor.isHelpDesk && !actor.isViewer;

/** The parties of an order have some days to agree before they may involve the marketplace. */
export const mayEscalate = (
  { isAdmin }: Pick<Actor, 'isAdmin'>,
  { ESCALATE_IND, INCIDENT_FOR }: IncidentRecord,
): boolean => isAdmin || ESCALATE_IND === 'true' || INCIDENT_FOR === 'CATALOG';
