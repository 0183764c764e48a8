import { $ } from '#kit/document/jquery';
import { wantedIncidentId } from '../../selection/selection';
import { widgetIds } from '../widgetIds';

/** Marks the row of one incident and no other: by default that which the user wants to see. */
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
