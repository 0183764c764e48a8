import { isPhone } from '../../common/screens/isPhone';
import type { IncidentRecord } from '../incidentRecord';
import { showDetails } from '../phone/sides';
import { selectIncident } from '../selection/selection';
import { markActiveRow } from './list/activeRow';

/** Shows the incident of a row. If it can't be loaded, the earlier one stays selected. */
export async function showIncident({ INCIDENT_ID }: IncidentRecord): Promise<void> {
  const selecting = selectIncident(INCIDENT_ID);
  markActiveRow();
  const isShown = await selecting;
  markActiveRow();
  if (isShown && INCIDENT_ID && isPhone()) showDetails(INCIDENT_ID);
}
