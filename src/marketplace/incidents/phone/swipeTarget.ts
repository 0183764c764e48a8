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
  const place = records.findIndex(({ INCIDENT_ID }) => INCIDENT_ID === incidentId);
  if (place < 0) return undefined;
  const incident = records[place + steps];
  return incident ? { incident } : { page: page + steps };
}
