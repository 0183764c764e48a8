import { isPhone } from '../../common/screens/isPhone';
import type { IncidentRecord } from '../incidentRecord';
import { leaveIncident } from '../phone/detailsStep';
import { areDetailsShown, showDetails } from '../phone/sides';
import { selectIncident } from '../selection/selection';
import { markActiveRow } from './list/activeRow';

/** Shows the incident of a row. If it can't be loaded, the earlier one stays selected. */
export async function showIncident({ INCIDENT_ID }: IncidentRecord): Promise<void> {
  const selecting = selectIncident(INCIDENT_ID);
  markActiveRow();
  const isShown = await selecting;
  markActiveRow();
  if (!isPhone()) return;
  if (isShown && INCIDENT_ID) showDetails(INCIDENT_ID);
  // The user has come back to an incident that can't be loaded, and sees the list.
  else if (!areDetailsShown()) leaveIncident();
}
