/*
 * Holds the steps that change an incident, from a response to its closing. Each step makes its
 * checks before its first change, so a returned text means that the incident is as it was. A step
 * that succeeds is recorded in the thread, except for a change to the watch list after the
 * incident's end. The status links the steps: a call to the marketplace needs Pending or
 * In-Progress, whereas a notice needs a status beyond these two.
 */
import {
  type Addressee,
  type BuyerSanction,
  type Incident,
  isSettled,
  type Role,
  type SellerSanction,
  type Side,
  type Step,
} from '../incident';
import { findCategory, nameOfCategory } from './officers';
import { delayFor } from './reasons';
import { escalationDay, isLongOpen } from './times';

/** Tells who takes a step. An administrator stands on neither side. */
export interface Actor {
  /**
   * For a user who is not an administrator, close compares this id with the incident's CREATED_BY.
   */
  userId: string;
  name: string;
  role: Role;
  side?: Side;
  now: Date;
}

/** Holds the values of the form that asks for the step. */
export type StepData = Record<string, unknown>;

/** Takes a step and returns nothing, or returns why it cannot be taken. */
export type TakeStep = (incident: Incident, data: StepData, actor: Actor) => string | undefined;

/**
 * A missing or null value gives an empty text, so the steps can treat missing and blank fields
 * alike. The boolean false becomes "false" and counts as filled in.
 */
export const textIn = (data: StepData, name: string): string => String(data[name] ?? '').trim();

export const nameOf = ({ INCIDENT_ID }: Incident) => `Incident ${INCIDENT_ID}`;

function tell(
  incident: Incident,
  { name, role, now }: Actor,
  type: Step['type'],
  message: string,
  to: Addressee[] = [],
  action?: string,
): void {
  // Entries go to the end, so the thread keeps the order in which the steps were taken. Closing
  // and rejecting name no addressees and leave the list empty.
  incident.thread.push({ type, message, by: name, role, at: now.toISOString(), to, action });
}

function otherSides({ side }: Actor): Side[] {
  // Without a side, as for an administrator, the message goes to both parties.
  if (!side) return ['RAISED_BY', 'RAISED_AGAINST'];
  return [side === 'RAISED_BY' ? 'RAISED_AGAINST' : 'RAISED_BY'];
}

const answerNotice: TakeStep = (incident, data, actor) => {
  if (actor.side !== 'RAISED_AGAINST') return 'Only the party that got the notice can answer it.';
  if (incident.INCIDENT_STATUS !== 'SCNSENT') return `${nameOf(incident)} has no open notice.`;
  // This ends the open notice: a second answer is refused, and sendNotice can send another notice.
  incident.INCIDENT_STATUS = 'RESPONDED_TO_SCN';
  tell(incident, actor, 'RESPONDED_TO_SCN', textIn(data, 'RESPONSE_MESSAGE'), ['ADMIN']);
};

export const respond: TakeStep = (incident, data, actor) => {
  // A "Y" marks the answer to a notice, which has its own checks. Any other value makes this a
  // plain message.
  if (textIn(data, 'RESPONSE_TO_SCN') === 'Y') return answerNotice(incident, data, actor);
  // Only a response by the accused party starts the progress. A message from the maker or an
  // administrator leaves the incident Pending.
  if (actor.side === 'RAISED_AGAINST' && incident.INCIDENT_STATUS === 'Pending') {
    incident.INCIDENT_STATUS = 'In-Progress';
  }
  tell(incident, actor, 'RESPONSE', textIn(data, 'RESPONSE_MESSAGE'), otherSides(actor));
};

const callMarketplace: TakeStep = (incident, data, actor) => {
  if (!['Pending', 'In-Progress'].includes(incident.INCIDENT_STATUS)) {
    return `${nameOf(incident)} is with the marketplace already.`;
  }
  // The waiting time binds only the parties to an order or a bid. Administrators need not wait,
  // nor does anyone with an incident about an offer.
  const mayEscalate =
    actor.role === 'ADMIN' ||
    incident.INCIDENT_FOR === 'CATALOG' ||
    isLongOpen(incident, actor.now);
  if (!mayEscalate)
    return `${nameOf(incident)} can be escalated from ${escalationDay(incident)} on.`;
  incident.INCIDENT_STATUS = 'EscalatedToZav';
  tell(incident, actor, 'ESCALATION', textIn(data, 'COMMENTS'), ['ADMIN']);
};

/** The types of an escalation that only administrators may choose, with their texts. */
export const RECOMMENDATION_TYPES = {
  RECOMMEND_ACTION: 'Recommend an action',
  DISABLE_PRODUCT: 'Take the offer out of the catalogue',
};

const recommend: TakeStep = (incident, data, actor) => {
  if (actor.role !== 'ADMIN') return 'This is for administrators only.';
  const type = textIn(data, 'RECOMMENDATION_TYPE');
  // The check for own keys keeps inherited names such as "toString" from passing as a type.
  if (!Object.hasOwn(RECOMMENDATION_TYPES, type)) return 'Please choose what to recommend.';
  // Only the latest recommendation counts. After RECOMMEND_ACTION and then DISABLE_PRODUCT the
  // first type can be chosen again, and so can the same type once another step has changed the
  // status.
  const isRepeated =
    incident.INCIDENT_STATUS === 'RECOMMEND_ACTION' &&
    incident.recommendations.at(-1)?.type === type;
  if (isRepeated) return `This is recommended already for ${nameOf(incident)}.`;
  incident.INCIDENT_STATUS = 'RECOMMEND_ACTION';
  incident.recommendations.push({
    type,
    productNo: textIn(data, 'PRODUCT_NO'),
    by: actor.name,
    at: actor.now.toISOString(),
  });
  tell(incident, actor, 'TAKE_ACTION', textIn(data, 'COMMENTS'), ['ADMIN'], type);
};

/**
 * Every type but "ESCALATE" goes to recommend, which refuses unknown types and users who are not
 * administrators.
 */
export const escalate: TakeStep = (incident, data, actor) =>
  textIn(data, 'RECOMMENDATION_TYPE') === 'ESCALATE'
    ? callMarketplace(incident, data, actor)
    : recommend(incident, data, actor);

/** The app has a text of its own for this code. */
export const NOTICE_IS_OPEN = 'DUPLICATE_INCIDENT';

/** The accused gets on a watch list with the notice. */
export const sendNotice: TakeStep = (incident, data, actor) => {
  if (incident.INCIDENT_STATUS === 'SCNSENT') return NOTICE_IS_OPEN;
  if (['Pending', 'In-Progress'].includes(incident.INCIDENT_STATUS)) {
    return `The parties have still to settle ${nameOf(incident)} themselves.`;
  }
  incident.INCIDENT_STATUS = 'SCNSENT';
  // A later notice replaces this one, of which only the subject then remains in the thread.
  incident.notice = {
    subject: textIn(data, 'SCN_SUBJECT'),
    message: textIn(data, 'SCN_DESC'),
    at: actor.now.toISOString(),
  };
  // For a buyer the reason decides: "Acceptance is overdue" gives "Delayed_CRAC" and any other
  // reason "Delayed_buyer". changeBuyerEntry refuses to work on an incident without this value.
  incident.ACTION_TAKEN =
    incident.RAISED_AGAINST_ROLE === 'SELLER' ? 'WATCHLIST' : delayFor(incident.REASON);
  incident.ACTION_REASON = incident.REASON;
  tell(incident, actor, 'SHOW_CAUSE', incident.notice.subject, ['RAISED_AGAINST']);
};

export const actAgainstSeller: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'SELLER') {
    return `${nameOf(incident)} is not raised against a seller.`;
  }
  const action = textIn(data, 'ACTION');
  if (action !== 'WATCHLIST' && action !== 'SUSPEND') return 'Please choose an action.';
  // Both conditions are needed. A notice has already set WATCHLIST, but with the status SCNSENT,
  // so the same action can still be taken once after it. A seller on the watch list can also be
  // suspended later.
  if (incident.INCIDENT_STATUS === 'TOOK_ACTION' && incident.ACTION_TAKEN === action) {
    return `This action is taken already for ${nameOf(incident)}.`;
  }
  incident.INCIDENT_STATUS = 'TOOK_ACTION';
  incident.ACTION_TAKEN = action;
  incident.PERIOD = '30';
  // The form's value may be an id and the incident's reason is a text; watchReason finds a reason
  // by either.
  incident.ACTION_REASON = textIn(data, 'REASON_SELLER') || incident.REASON;
  tell(incident, actor, 'TAKE_ACTION', textIn(data, 'COMMENTS'), ['RAISED_AGAINST'], action);
};

/** A change to the watch list still counts after the incident's end, but the incident stays as it is. */
function tellOfWatchList(incident: Incident, data: StepData, actor: Actor, action: string): void {
  // Without this return, a settled incident would get new entries in its thread.
  if (isSettled(incident)) return;
  tell(incident, actor, 'TAKE_ACTION', textIn(data, 'COMMENTS'), ['RAISED_AGAINST'], action);
}

/** The form marks the chosen sanction by the name of one of these fields. */
const sanctionFields: [string, SellerSanction][] = [
  ['WATCHLIST_STATUS', 'WATCHLIST'],
  ['SUSPENDED_STATUS', 'SUSPEND'],
  ['ADVISORY_STATUS', 'ADVISORY'],
];

export const changeSellerEntry: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'SELLER') {
    return `${nameOf(incident)} has no entry on the sellers' watch list.`;
  }
  // The first filled field in the order of the table wins: with WATCHLIST_STATUS and
  // SUSPENDED_STATUS both filled in, the action is "WATCHLIST". If none is filled in, the empty
  // array leaves the action at its default "NONE".
  const [, action = 'NONE'] = sanctionFields.find(([field]) => textIn(data, field)) ?? [];
  const controls = data.ADDITIONAL_CONTROLS;
  incident.ACTION_TAKEN = action;
  incident.PERIOD = '30';
  incident.ACTION_REASON = textIn(data, 'REASON');
  // watchReason falls back on this text if ACTION_REASON matches no known reason.
  incident.ACTION_OTHER_REASON = textIn(data, 'OTHER_REASON');
  // Any value that is not an array clears the earlier controls.
  incident.ADDITIONAL_CONTROLS = Array.isArray(controls) ? controls.map(String) : [];
  tellOfWatchList(incident, data, actor, action);
};

export const changeBuyerEntry: TakeStep = (incident, data, actor) => {
  if (incident.RAISED_AGAINST_ROLE !== 'BUYER' || !incident.ACTION_TAKEN) {
    return `${nameOf(incident)} has no entry on the buyers' watch list.`;
  }
  const status = textIn(data, 'STATUS');
  if (!['Delayed_buyer', 'Delayed_CRAC', 'Revoked'].includes(status)) {
    return 'Please choose a status.';
  }
  // Revoking removes the entry, so a further change is refused by the first check above. The
  // thread still records "Revoked", because it gets the status from the form.
  incident.ACTION_TAKEN = status === 'Revoked' ? undefined : (status as BuyerSanction);
  incident.ACTION_REASON = textIn(data, 'REASON');
  tellOfWatchList(incident, data, actor, status);
};

export const reassign: TakeStep = (incident, data, actor) => {
  const category = findCategory(data.PRODUCT_CATEGORY_NEW);
  if (!category) return 'Please choose a category.';
  if (category.id === incident.PRODUCT_CATEGORY_ID) {
    return `${nameOf(incident)} is in this category already.`;
  }
  incident.PRODUCT_CATEGORY_ID = category.id;
  incident.PRODUCT_CATEGORY_NAME = nameOfCategory(category);
  // The officer has to change together with the category. A move from chairs to desks, for
  // example, passes the incident from the first officer to the second.
  incident.DCEO_ID = category.officerId;
  const message = textIn(data, 'COMMENTS') || incident.PRODUCT_CATEGORY_NAME;
  tell(incident, actor, 'TAKE_ACTION', message, ['ADMIN'], 'REASSIGN_INCIDENT');
};

export const notify: TakeStep = (incident, data, actor) => {
  // The content of the mail is recorded only if the subject is blank.
  const message = textIn(data, 'SUBJECT_FLD') || textIn(data, 'MAIL_CONTENT');
  tell(incident, actor, 'TAKE_ACTION', message, ['RAISED_AGAINST'], 'SEND_NOTIFICATION');
};

export const close: TakeStep = (incident, data, actor) => {
  // Being on the same side is not enough for a party: it must be the very user who raised the
  // incident.
  if (actor.role !== 'ADMIN' && incident.CREATED_BY !== actor.userId) {
    return 'Only the user who raised an incident can close it.';
  }
  incident.INCIDENT_STATUS = 'Closed';
  tell(incident, actor, 'CLOSED', textIn(data, 'COMMENTS'));
};

export const reject: TakeStep = (incident, data, actor) => {
  incident.INCIDENT_STATUS = 'Rejected';
  tell(incident, actor, 'REJECTED', textIn(data, 'COMMENTS'));
};

/** The references of an incident's documents count on. */
export function attach(incident: Incident, file: File, actor: Actor): void {
  // The first document of incident 501 becomes "D501-1" and the next "D501-2". The number comes
  // from the length of the list before the push, so references stay unique only as long as no
  // document is removed.
  const reference = `D${incident.INCIDENT_ID}-${incident.documents.length + 1}`;
  incident.documents.push({ reference, file, by: actor.name, at: actor.now.toISOString() });
  tell(incident, actor, 'RESPONSE', `Attached ${file.name}`, otherSides(actor));
}
