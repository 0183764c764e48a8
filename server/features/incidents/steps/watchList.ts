import { type BuyerSanction, type Incident, isSettled, type SellerSanction } from '../incident';
import { delayFor, findReason } from '../records/reasons';
import { type Actor, nameOf, type StepData, type TakeStep, tell, textIn } from './step';

/** The form of an entry offers the usual reasons, and a text for any other one. */
function reasonFacts({ RAISED_AGAINST_ROLE }: Incident, reason: string) {
  const known = findReason(RAISED_AGAINST_ROLE, reason);
  return {
    ACTION_REASON: known?.id ?? 'other',
    ACTION_OTHER_REASON: known ? '' : reason,
  };
}

/** Puts the accused on a watch list, unless it is there already. */
export function watch(incident: Incident): void {
  const { ACTION_TAKEN = 'NONE', RAISED_AGAINST_ROLE, REASON } = incident;
  if (ACTION_TAKEN !== 'NONE') return;
  incident.ACTION_TAKEN = RAISED_AGAINST_ROLE === 'SELLER' ? 'WATCHLIST' : delayFor(REASON);
  Object.assign(incident, reasonFacts(incident, REASON));
}

/** In days. */
const PERIOD = '30';

/** With this value, an action has the reason for which the incident was raised. */
export const REASON_OF_INCIDENT = 'INCIDENT';

export const actAgainstSeller: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'SELLER') {
    return `${nameOf(incident)} is not raised against a seller.`;
  }
  const action = textIn(data, 'ACTION');
  if (action !== 'WATCHLIST' && action !== 'SUSPEND') return 'Please choose an action.';
  if (incident.INCIDENT_STATUS === 'TOOK_ACTION' && incident.ACTION_TAKEN === action) {
    return `This action is taken already for ${nameOf(incident)}.`;
  }
  const chosen = textIn(data, 'REASON_SELLER') || REASON_OF_INCIDENT;
  const reason = chosen === REASON_OF_INCIDENT ? incident.REASON : chosen;
  Object.assign(incident, reasonFacts(incident, reason), { ACTION_TAKEN: action, PERIOD });
  incident.INCIDENT_STATUS = 'TOOK_ACTION';
  const message = textIn(data, 'COMMENTS');
  tell(incident, actor, { type: 'TAKE_ACTION', action, message, to: ['RAISED_AGAINST'] });
};

/** The entry remains after its incident has ended, but nothing is added to the thread then. */
function tellOfEntry(incident: Incident, data: StepData, actor: Actor, action: string): void {
  if (isSettled(incident)) return;
  const message = textIn(data, 'COMMENTS');
  tell(incident, actor, { type: 'TAKE_ACTION', action, message, to: ['RAISED_AGAINST'] });
}

/** The form marks the chosen sanction: one of these fields has its own name in lower case as its value. */
const sanctionFields: [string, SellerSanction][] = [
  ['WATCHLIST_STATUS', 'WATCHLIST'],
  ['SUSPENDED_STATUS', 'SUSPEND'],
  ['ADVISORY_STATUS', 'ADVISORY'],
];

const isMarkedIn =
  (data: StepData) =>
  ([field]: (typeof sanctionFields)[number]): boolean =>
    textIn(data, field) === field.toLowerCase();

const reasonIn = (data: StepData): string => {
  const reason = textIn(data, 'REASON');
  return reason === 'other' ? textIn(data, 'OTHER_REASON') : reason;
};

export const changeSellerEntry: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'SELLER') {
    return `${nameOf(incident)} has no entry on the sellers' watch list.`;
  }
  const [, action = 'NONE'] = sanctionFields.find(isMarkedIn(data)) ?? [];
  Object.assign(incident, reasonFacts(incident, reasonIn(data)), {
    ACTION_TAKEN: action,
    ADDITIONAL_CONTROLS: textIn(data, 'ADDITIONAL_CONTROLS'),
    PERIOD,
  });
  tellOfEntry(incident, data, actor, action);
};

export const changeBuyerEntry: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'BUYER' || !incident.ACTION_TAKEN) {
    return `${nameOf(incident)} has no entry on the buyers' watch list.`;
  }
  const status = textIn(data, 'STATUS');
  if (!['Delayed_buyer', 'Delayed_CRAC', 'Revoked'].includes(status)) {
    return 'Please choose a status.';
  }
  Object.assign(incident, reasonFacts(incident, reasonIn(data)), {
    ACTION_TAKEN: status === 'Revoked' ? undefined : (status as BuyerSanction),
  });
  tellOfEntry(incident, data, actor, status);
};
