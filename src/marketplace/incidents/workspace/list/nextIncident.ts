import { areAlike } from '../../../common/templateHelpers/operators';
import type { IncidentRecord } from '../../incidentRecord';

export interface LoadedPage {
  records: IncidentRecord[];
  isPhone: boolean;
  /** Set after a swipe has turned to this page: the end of the page with the next incident. */
  swipedTo?: 'first' | 'last';
  /** The incident that the user has chosen while the page was loading. */
  chosenId?: string;
  /** The incident on which the user has just acted. */
  actedOnId?: string;
  /** The incident to which the back key leads from another screen. */
  returnedToId?: string;
}

/**
 * Returns the record whose details show after a page has loaded. A phone shows the list instead, unless the user has
 * swiped to the page or come back to an incident.
 */
export function nextIncident(page: LoadedPage): IncidentRecord | undefined {
  const { records, isPhone, swipedTo, chosenId, actedOnId, returnedToId } = page;
  if (records[0]?.noData) return records[0];
  if (isPhone) {
    if (swipedTo) return records.at(swipedTo === 'first' ? 0 : -1);
    return returnedToId ? { INCIDENT_ID: returnedToId } : undefined;
  }
  const find = (id?: string) => records.find(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, id));
  return find(chosenId) ?? find(actedOnId) ?? records[0];
}
