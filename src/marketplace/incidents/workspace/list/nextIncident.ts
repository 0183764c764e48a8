import { areAlike } from '../../../common/templateHelpers/operators';
import type { IncidentRecord } from '../../incidentRecord';

export interface LoadedPage {
  records: IncidentRecord[];
  isPhone: boolean;
  /** Set after a swipe has turned to this page: the end of the page with the next incident. */
  swipedTo?: 'first' | 'last';
  /** The incident on which the user has just acted. */
  actedOnId?: string;
}

/**
 * Returns the record whose details show after a page has loaded. A phone shows the list instead, unless a swipe has
 * turned the page.
 */
export function nextIncident(page: LoadedPage): IncidentRecord | undefined {
  const { records, isPhone, swipedTo, actedOnId } = page;
  if (records[0]?.noData) return records[0];
  if (isPhone) return swipedTo && records.at(swipedTo === 'first' ? 0 : -1);
  return records.find(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, actedOnId)) ?? records[0];
}
