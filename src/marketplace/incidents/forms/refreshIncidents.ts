import { vq } from '#core/root';
import { widgets } from '#workspace/widgets/widgets';
import { isPhone } from '../../common/screens/isPhone';
import { incidentList } from '../workspace/list/incidentList';
import { rememberAction } from '../workspace/list/listAnswer';
import { widgetIds } from '../workspace/widgetIds';

declare global {
  var refreshAppsOnSuccess: typeof refreshIncidents;
}

/** Reloads the widgets on the screen after an action on an incident. */
export function refreshIncidents(incidentId?: string): void {
  rememberAction(incidentId);
  const { details, thread, attachments, list } = widgetIds;
  const incidents = incidentList();
  // In a wide window the list selects an incident after it has loaded, which reloads these three.
  const aboutOne = incidents && !isPhone() ? [] : [details, thread, attachments];
  for (const id of ['WATCH_LIST_APP', 'BUYER_WATCHLIST_APP', ...aboutOne]) {
    widgets.getWidget(id)?.refresh();
  }
  if (!incidents) return;
  vq.zav.incidentMasterPage = incidents.getCurrentPage();
  widgets.getWidget(list)?.refresh();
}

globalThis.refreshAppsOnSuccess = refreshIncidents;
