import type { Feature } from '../../core/feature';
import { standIn } from '../dashboard/wayBack';

/** Holds the incidents that the dashboards count, and the workspace to which they link. */
export const incidents: Feature = {
  workspaces: [standIn('INCIDENT_WS')],
  texts: { fulfilment: { INCIDENT_WS: 'Incidents', LBL_INCIDENT_WS: 'Incidents' } },
};
