import type { IncidentRecord } from '../incidentRecord';

interface ListPlace {
  records: IncidentRecord[];
  /** Names the incident on the screen. */
  incidentId?: string;
  page: number;
}

/** Returns the incident to which a swipe leads, or the page of the list that holds it. */
export function swipeTarget(
  { records, incidentId, page }: ListPlace,
  steps: 1 | -1,
): { incident: IncidentRecord } | { page: number } | undefined {
  if (!incidentId) return undefined;
  const place = records.findIndex(({ INCIDENT_ID }) => INCIDENT_ID === incidentId);
  // The list may have turned its page for an incident that then failed to load. The next swipe tries again.
  const incident = place < 0 ? records.at(steps > 0 ? 0 : -1) : records[place + steps];
  return incident ? { incident } : { page: page + steps };
}
