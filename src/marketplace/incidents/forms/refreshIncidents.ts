import { vq } from '#core/root';
import { widgets } from '#workspace/widgets/widgets';
import { isPhone } from '../../common/screens/isPhone';
import { areAlike } from '../../common/templateHelpers/operators';
import { selectIncident } from '../selection/selection';
import { incidentList } from '../workspace/list/incidentList';
import { rememberAction } from '../workspace/list/listAnswer';
import { widgetIds } from '../workspace/widgetIds';

declare global {
  var refreshAppsOnSuccess: typeof refreshIncidents;
}

function refresh(...widgetIds: string[]): void {
  for (const id of widgetIds) widgets.getWidget(id)?.refresh();
}

const watchLists = ['WATCH_LIST_APP', 'BUYER_WATCHLIST_APP'];

/**
 * Shows behind a form how its incident stands. The server may have refused the form because somebody else has gone on
 * with the incident.
 */
export function renewIncident(incidentId: unknown): void {
  if (!incidentId) return;
  refresh(...watchLists);
  const { INCIDENT_ID } = vq.zav.SELECTED_INCIDENT ?? {};
  if (areAlike(INCIDENT_ID, incidentId)) void selectIncident(INCIDENT_ID);
}

/** Reloads the widgets on the screen after an action on an incident. */
export function refreshIncidents(incidentId?: string): void {
  rememberAction(incidentId);
  const { details, thread, attachments, list } = widgetIds;
  const incidents = incidentList();
  // In a wide window the list selects an incident after it has loaded, which reloads these three.
  const aboutOne = incidents && !isPhone() ? [] : [details, thread, attachments];
  refresh(...watchLists, ...aboutOne);
  if (!incidents) return;
  vq.zav.incidentMasterPage = incidents.getCurrentPage();
  refresh(list);
}

globalThis.refreshAppsOnSuccess = refreshIncidents;
