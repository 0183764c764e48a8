/*
 * Takes the steps by which the parties talk, answer a notice, add documents, call in the
 * marketplace and end an incident. What a user may do follows from the side, the role and the user
 * id in the actor, together with the incident's status. Refusals come back as texts before
 * anything is changed, and steps that succeed are added to the thread by tell.
 */
import { versionOf } from '../../../core/versions';
import type { Incident, Side } from '../incident';
import { escalationDay, isLongOpen } from '../records/times';
import { type Actor, isBetweenParties, nameOf, type TakeStep, tell, textIn } from './step';

/**
 * Somebody on neither side, such as an administrator, writes to both parties.
 */
function otherSides({ side }: Actor): Side[] {
  if (!side) return ['RAISED_BY', 'RAISED_AGAINST'];
  return [side === 'RAISED_BY' ? 'RAISED_AGAINST' : 'RAISED_BY'];
}

/** Changes with each notice, also if that has the same text as the one before. */
export const noticeVersion = ({ notice }: Incident) =>
  notice ? { SCN_VERSION: versionOf(notice).VERSION } : {};

const answerNotice: TakeStep = (incident, data, actor) => {
  if (actor.side !== 'RAISED_AGAINST') return 'Only the party that got the notice can answer it.';
  if (incident.INCIDENT_STATUS !== 'SCNSENT') return `${nameOf(incident)} has no open notice.`;
  // The earlier notice may have been answered on another device. Scripts may send no version.
  const version = textIn(data, 'SCN_VERSION');
  // The status can't tell two notices apart. If the first was answered and a second sent, it is
  // SCNSENT again, and a form opened for the first would answer the second.
  if (version && version !== noticeVersion(incident).SCN_VERSION) {
    return `${nameOf(incident)} has a newer notice. Read it, and open the reply again.`;
  }
  incident.INCIDENT_STATUS = 'RESPONDED_TO_SCN';
  const message = textIn(data, 'RESPONSE_MESSAGE');
  tell(incident, actor, { type: 'RESPONDED_TO_SCN', message, to: ['ADMIN'] });
};

export const respond: TakeStep = (incident, data, actor) => {
  if (textIn(data, 'RESPONSE_TO_SCN') === 'Y') return answerNotice(incident, data, actor);
  // Only the accused's first response starts the progress. Messages from the other side or from
  // administrators leave the status as it is.
  if (actor.side === 'RAISED_AGAINST' && incident.INCIDENT_STATUS === 'Pending') {
    incident.INCIDENT_STATUS = 'In-Progress';
  }
  const message = textIn(data, 'RESPONSE_MESSAGE');
  tell(incident, actor, { type: 'RESPONSE', message, to: otherSides(actor) });
};

/** The documents of an incident have consecutive numbers. */
export function attach(incident: Incident, file: File, actor: Actor): void {
  // With two documents in incident 501, the next is D501-3. The numbers stay unique only as long
  // as no document is removed from the list.
  const reference = `D${incident.INCIDENT_ID}-${incident.documents.length + 1}`;
  incident.documents.push({ reference, file, by: actor.name, at: actor.now.toISOString() });
  const message = `Attached ${file.name}`;
  tell(incident, actor, { type: 'RESPONSE', message, to: otherSides(actor) });
}

/**
 * One of the three grounds is enough, so the waiting time matters only to parties of incidents
 * that are not about the catalogue.
 */
const mayEscalate = (incident: Incident, { role, now }: Actor): boolean =>
  role === 'ADMIN' || incident.INCIDENT_FOR === 'CATALOG' || isLongOpen(incident, now);

/** Involves the marketplace. Before that, an order's parties have some days to agree. */
export const escalate: TakeStep = (incident, data, actor) => {
  if (!isBetweenParties(incident)) return `${nameOf(incident)} is with the marketplace already.`;
  if (!mayEscalate(incident, actor)) {
    return `${nameOf(incident)} can be escalated from ${escalationDay(incident)} on.`;
  }
  incident.INCIDENT_STATUS = 'EscalatedToZav';
  tell(incident, actor, { type: 'ESCALATION', message: textIn(data, 'COMMENTS'), to: ['ADMIN'] });
};

export const close: TakeStep = (incident, data, actor) => {
  // Being on the side that raised the incident is not enough: a colleague of its creator is
  // refused too.
  if (actor.role !== 'ADMIN' && incident.CREATED_BY !== actor.userId) {
    return 'Only the user who raised an incident can close it.';
  }
  incident.INCIDENT_STATUS = 'Closed';
  tell(incident, actor, { type: 'CLOSED', message: textIn(data, 'COMMENTS') });
};
