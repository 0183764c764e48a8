import { $ } from '#kit/document/jquery';
import { wantedIncidentId } from '../../selection/selection';
import { widgetIds } from '../widgetIds';

/** Marks only the row of one incident. The default is the one that the user has asked for. */
export function markActiveRow(incidentId = wantedIncidentId()): void {
  const rows = $(`[data-widgetid="${widgetIds.list}"]`).find('.ws-list-row');
  const wanted = `[incident_row_id="${CSS.escape(incidentId ?? '')}"]`;
  for (const row of rows) {
    const isActive = Boolean(incidentId && row.querySelector(wanted));
    row.classList.toggle('active', isActive);
    if (isActive) row.setAttribute('aria-current', 'true');
    else row.removeAttribute('aria-current');
  }
}
