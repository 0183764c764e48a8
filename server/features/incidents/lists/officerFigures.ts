import { INCIDENT_STATUSES, type Incident, isSettled } from '../incident';
import { OFFICERS } from '../records/officers';
import { isOverdue } from '../records/times';
import { fromIncidents, fromQueue, isPending } from './adminLists';
import { filterOn } from './partyLists';
import { incidentRow } from './rows';

type Test = (incident: Incident, now: Date) => boolean;

const isIn =
  (...statuses: Incident['INCIDENT_STATUS'][]): Test =>
  ({ INCIDENT_STATUS }) =>
    statuses.includes(INCIDENT_STATUS);

const awaitsReply = isIn('SCNSENT');

/** The counters of an officer's queue, each with the view that lists the counted incidents. */
const counters: Record<string, { view: string; counts: Test }> = {
  ESCALATED_COUNT: { view: 'ESCALATED', counts: (incident) => !isSettled(incident) },
  ESCALATED_ZAV_COUNT: { view: 'ESCALATED_TO_ZAV', counts: isIn('EscalatedToZav') },
  RECOMMEND_ACTION_COUNT: { view: 'RECOMMEND_ACTION', counts: isIn('RECOMMEND_ACTION') },
  TOOK_ACTION_COUNT: { view: 'TOOK_ACTION', counts: isIn('TOOK_ACTION') },
  CLOSED_COUNT: { view: 'CLOSED', counts: isIn('Closed') },
  REJECTED_COUNT: { view: 'REJECTED', counts: isIn('Rejected') },
  SCNSENT_COUNT: { view: 'SCNSENT', counts: awaitsReply },
  INPROGRESS_COUNT: { view: 'DISCUSSION_INPROGRESS', counts: isIn('Pending', 'In-Progress') },
  NOT_RESPONDED_TO_SCN: {
    view: 'NOT_RESPONDED_TO_SCN',
    counts: (incident, now) => awaitsReply(incident, now) && !isOverdue(incident, now),
  },
  RESPONDED_TO_SCN: { view: 'RESPONDED_TO_SCN', counts: isIn('RESPONDED_TO_SCN') },
  NOT_RESPONDED_TO_SCN_AND_EXPIRED: {
    view: 'NOT_RESPONDED_TO_SCN_AND_EXPIRED',
    counts: (incident, now) => awaitsReply(incident, now) && isOverdue(incident, now),
  },
};

/** Serves one record, with each number under the id of its counter. */
export const counterRecords = fromQueue((incidents, _, now) => [
  Object.fromEntries(
    Object.entries(counters).map(([id, { counts }]) => [
      id,
      incidents.filter((incident) => counts(incident, now)).length,
    ]),
  ),
]);

/** Serves the incidents of a counter, or without a view the whole queue. */
export const queueRecords = fromQueue((incidents, { CURRENT_VIEW }, now) => {
  const chosen = Object.values(counters).find(({ view }) => view === CURRENT_VIEW);
  return incidents.filter((one) => !chosen || chosen.counts(one, now)).map(incidentRow);
});

const countIn = (incidents: Incident[], isCounted: Test, now: Date) =>
  incidents.filter((incident) => isCounted(incident, now)).length;

/** Serves the officers with the figures of their queues. */
export const officerRecords = fromIncidents((incidents, _, now) =>
  OFFICERS.map(({ id, firstName, lastName }) => {
    const queue = incidents.filter(({ DCEO_ID }) => DCEO_ID === id);
    const count = (isCounted: Test) => countIn(queue, isCounted, now);
    return {
      DCEO_ID: id,
      FIRST_NAME: firstName,
      LAST_NAME: lastName,
      OPEN_COUNT: count((incident) => !isSettled(incident)),
      PENDING_RECOMMENDED_COUNT: count(isPending),
      CLOSED_COUNT: count(isSettled),
    };
  }),
);

/** Serves the statuses in a queue for a chart, and applies the filter on the officer itself. */
export const statusRecords = {
  ...fromQueue((incidents, fields) => {
    const officerId = filterOn(fields, 'DCEO_ID');
    const queue = incidents.filter(({ DCEO_ID }) => !officerId || DCEO_ID === officerId);
    return Object.entries(INCIDENT_STATUSES)
      .map(([INCIDENT_STATUS, STATUS_NAME]) => ({
        INCIDENT_STATUS,
        STATUS_NAME,
        COUNT: queue.filter((incident) => incident.INCIDENT_STATUS === INCIDENT_STATUS).length,
      }))
      .filter(({ COUNT }) => COUNT > 0);
  }),
  ownFilters: ['DCEO_ID'],
};

/** The options of the administration's filter for officers. */
export const officerChoices = OFFICERS.map(({ id, firstName, lastName }) => ({
  dceoId: id,
  dceoName: `${firstName} ${lastName}`,
}));
