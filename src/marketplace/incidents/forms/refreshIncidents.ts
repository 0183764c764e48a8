import { vq } from '#core/root';
import { widgets } from '#workspace/widgets/widgets';
import { incidentList } from '../workspace/list/incidentList';
import { rememberAction } from '../workspace/list/listAnswer';
import { widgetIds } from '../workspace/widgetIds';

declare global {
  var refreshAppsOnSuccess: typeof refreshIncidents;
}

/** Loads anew what is on the screen, after something has been done about an incident. */
export function refreshIncidents(incidentId?: string): void {
  rememberAction(incidentId);
  const { details, thread, attachments, list } = widgetIds;
  for (const id of ['WATCH_LIST_APP', 'BUYER_WATCHLIST_APP', details, thread, attachments]) {
    widgets.getWidget(id)?.refresh();
  }
  const incidents = incidentList();
  if (!incidents) return;
  vq.zav.incidentMasterPage = incidents.getCurrentPage();
  widgets.getWidget(list)?.refresh();
}

globalThis.refreshAppsOnSuccess = refreshIncidents;
