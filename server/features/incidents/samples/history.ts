/*
 * Gives a sample incident a believable past by taking the real steps on it instead of writing a
 * status and a thread by hand. `roads` names the moves for each status, `actorOn` provides who
 * makes them, and `withHistory` applies them in order to one incident, which they change in place.
 * A change to the rules of the steps can therefore make a road impassable, which stops with an
 * error.
 */
import { pdfPage } from '../../../core/transport/pdf';
import type { Incident, IncidentStatus, Side } from '../incident';
import { type IncidentFacts, makeIncident } from '../records/makeIncident';
import { escalateOrRecommend, reject, sendNotice } from '../steps/byAdministrators';
import { attach, close, respond } from '../steps/byParties';
import type { Actor, StepData, TakeStep } from '../steps/step';
import { actAgainstSeller } from '../steps/watchList';

/**
 * A move without a side is made by an administrator. Data left out becomes an empty object.
 */
type Move = [take: TakeStep, side: Side | undefined, data?: StepData];

const answer: Move = [respond, 'RAISED_AGAINST', { RESPONSE_MESSAGE: 'We are looking into it.' }];
/**
 * Wraps `attach` so that it fits among the steps. It returns nothing, which `withHistory` takes as
 * accepted.
 */
const letter: Move = [
  (incident, _data, actor) => {
    const page = pdfPage('Our view', [`This concerns incident ${incident.INCIDENT_ID}.`]);
    attach(
      incident,
      new File([new Uint8Array(page)], 'letter.pdf', { type: 'application/pdf' }),
      actor,
    );
  },
  'RAISED_AGAINST',
];
const escalation: Move = [
  escalateOrRecommend,
  undefined,
  { RECOMMENDATION_TYPE: 'ESCALATE', COMMENTS: 'The parties do not agree.' },
];
const recommendation: Move = [
  escalateOrRecommend,
  undefined,
  { RECOMMENDATION_TYPE: 'RECOMMEND_ACTION', COMMENTS: 'This has happened before.' },
];
const notice: Move = [
  sendNotice,
  undefined,
  { SCN_SUBJECT: 'Show cause', SCN_DESC: 'Please explain this within ten days.' },
];
const reply: Move = [
  respond,
  'RAISED_AGAINST',
  { RESPONSE_TO_SCN: 'Y', RESPONSE_MESSAGE: 'It was our mistake, and we have put it right.' },
];
/**
 * This step acts against a seller, so facts with `TOOK_ACTION` have to accuse one.
 */
const action: Move = [
  actAgainstSeller,
  undefined,
  { ACTION: 'WATCHLIST', COMMENTS: 'The seller has been warned before.' },
];

/** The steps that lead to each status. */
const roads: Record<IncidentStatus, Move[]> = {
  Pending: [],
  'In-Progress': [answer, letter],
  EscalatedToZav: [answer, escalation],
  RECOMMEND_ACTION: [answer, escalation, recommendation],
  SCNSENT: [escalation, notice],
  RESPONDED_TO_SCN: [escalation, notice, reply],
  TOOK_ACTION: [escalation, notice, reply, action],
  Closed: [answer, letter, [close, undefined, { COMMENTS: 'The parties have agreed.' }]],
  Rejected: [[reject, undefined, { COMMENTS: 'This is no fault of the other side.' }]],
};

/**
 * The longest road has four moves and so ends 24 hours after the report. An incident that is at
 * least a day old gets no step in the future.
 */
const SIX_HOURS = 6 * 60 * 60 * 1000;

/**
 * With a side, the actor gets the role and name of the accused, so a move by the party that raised
 * the incident would need a case of its own.
 */
function actorOn(incident: Incident, side: Side | undefined, now: Date): Actor {
  if (!side) return { userId: 'admin1', name: 'Meera Nair', role: 'ADMIN', now };
  const { RAISED_AGAINST_ROLE: role, SELLER_NAME, BUYER_NAME } = incident;
  return { userId: '', name: role === 'SELLER' ? SELLER_NAME : BUYER_NAME, role, side, now };
}

/** Makes an incident and applies the steps that lead to its status, one every six hours. */
export function withHistory({ INCIDENT_STATUS = 'Pending', ...facts }: IncidentFacts): Incident {
  // The wanted status is held back from `makeIncident`, because the moves have to bring it about.
  // For `Pending` there are none.
  const incident = makeIncident(facts);
  for (const [index, [take, side, data = {}]] of roads[INCIDENT_STATUS].entries()) {
    // A report at 12:00 gets its first step at 18:00 and its second at midnight.
    const now = new Date(Date.parse(facts.CREATED_AT) + (index + 1) * SIX_HOURS);
    const refusal = take(incident, data, actorOn(incident, side, now));
    if (refusal) throw new Error(`${INCIDENT_STATUS} cannot be reached: ${refusal}`);
  }
  return incident;
}
