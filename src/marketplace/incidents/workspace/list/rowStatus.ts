import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { $ } from '#kit/document/jquery';
import { areAlike } from '../../../common/templateHelpers/operators';
import type { IncidentRecord } from '../../incidentRecord';
import { widgetIds } from '../widgetIds';

/**
 * Gives the row of an incident the status that its details have. The other party may have gone on with the incident
 * since the list was loaded.
 */
export function renewRowStatus({ INCIDENT_ID, STATUS }: IncidentRecord): void {
  const record = vq.zav.INCIDENT_APP_DATA_STORE?.find((one) =>
    areAlike(one.INCIDENT_ID, INCIDENT_ID),
  );
  const name = bundleText('fulfilment', STATUS ?? '');
  if (!record || !name || record.STATUS === STATUS) return;
  record.STATUS = STATUS;
  $(`[data-widgetid="${widgetIds.list}"]`)
    .find(`[incident_row_id="${CSS.escape(INCIDENT_ID ?? '')}"] .status > .zav-badge`)
    .text(name);
}
