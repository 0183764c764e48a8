import type { IncidentRecord } from '../../incidentRecord';

export interface LoadedPage {
  records: IncidentRecord[];
  isPhone: boolean;
  /** A swipe has turned to this page, and goes on to the incident at this end of it. */
  swipedTo?: 'first' | 'last';
  /** Something has just been done about this incident. */
  actedOnId?: string;
}

/**
 * Returns which record of a page shows its details when the page has come. A phone shows the list
 * instead, unless a swipe has turned the page.
 */
export function nextIncident(page: LoadedPage): IncidentRecord | undefined {
  const { records, isPhone, swipedTo, actedOnId } = page;
  if (records[0]?.noData) return records[0];
  if (isPhone) return swipedTo && records.at(swipedTo === 'first' ? 0 : -1);
  return records.find(({ INCIDENT_ID }) => INCIDENT_ID === actedOnId) ?? records[0];
}
