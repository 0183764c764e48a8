import { areAlike } from '../../common/templateHelpers/operators';
import type { IncidentRecord } from '../incidentRecord';

interface ListPosition {
  records: IncidentRecord[];
  /** The id of the incident on the screen. */
  incidentId?: string;
  page: number;
}

/** Returns the incident to which a swipe leads, or the page of the list that holds it. */
export function swipeTarget(
  { records, incidentId, page }: ListPosition,
  steps: 1 | -1,
): { incident: IncidentRecord } | { page: number } | undefined {
  if (!incidentId) return undefined;
  const index = records.findIndex(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, incidentId));
  // If the list has turned the page, but the next incident has failed to load, this swipe tries it again.
  const incident = index < 0 ? records.at(steps > 0 ? 0 : -1) : records[index + steps];
  return incident ? { incident } : { page: page + steps };
}
