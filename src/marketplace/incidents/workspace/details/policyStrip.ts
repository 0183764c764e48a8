import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import { openDocument } from '../../../common/documents/openPDF';
import { isPhone } from '../../../common/screens/isPhone';
import { getValueForKey } from '../../../common/session/settings';
import { userDetails } from '../../../common/session/userDetails';
import { templateFolder } from '../../../common/templateFolder';
import type { IncidentRecord } from '../../incidentRecord';
import { wantedIncidentId } from '../../selection/selection';
import { incidentStatuses } from '../../statuses';
import { chooseStatus } from '../list/listChoice';
import { showIncident } from '../showIncident';

declare global {
  var showPolicyDocuments: typeof showPolicyStrip;
}

const policy = { 'download-im-policy': 'ADMIN_INC_MGT_POLICY' };

/** Maps each link of the strip to the setting that holds the address of its document. */
const documents: Record<string, Record<string, string>> = {
  BUYER: { 'download-user-manual': 'BUYER_INC_MGT_POLICY', ...policy },
  SELLER: { 'download-user-manual': 'SELLER_INC_MGT_POLICY', ...policy },
  ADMIN: {
    'download-buyer-user-manual': 'BUYER_INC_MGT_POLICY',
    'download-seller-user-manual': 'SELLER_INC_MGT_POLICY',
    ...policy,
  },
};

/** Returns the incident so many rows below the selected one, if it is on the same page. */
function neighbour(steps: number): IncidentRecord | undefined {
  const records = vq.zav.INCIDENT_APP_DATA_STORE ?? [];
  const place = records.findIndex(({ INCIDENT_ID }) => INCIDENT_ID === wantedIncidentId());
  return place < 0 ? undefined : records[place + steps];
}

/** A list of one incident has no next one, so it gives way to all with the same status. */
function showAllLikeThis(): void {
  const value = vq.zav.SELECTED_INCIDENT?.INCIDENT_STATUS;
  const status = incidentStatuses.find((one) => one.value === value);
  chooseStatus(status?.buttonId ?? 'ADM_INC_ALL_BTN');
}

function step(steps: number): void {
  const incident = neighbour(steps);
  if (steps > 0 && vq.zav.selectedIncident) showAllLikeThis();
  else if (incident) void showIncident(incident);
}

function fillStrip(place: JQuery, userType: string, markup: string): void {
  // The field's label would pass on a tap between the buttons to the first of them.
  place.closest('label').attr('for', '');
  place.empty().prop('innerHTML', markup);
  for (const [linkId, setting] of Object.entries(documents[userType] ?? {})) {
    place.find(`#${linkId}`).on('click', () => openDocument(String(getValueForKey(setting))));
  }
  place.find('.prev_nxt').toggle(!isPhone());
  place
    .find('#previousAction')
    .prop('disabled', !neighbour(-1))
    .on('click', () => step(-1));
  place
    .find('#nextAction')
    .prop('disabled', !vq.zav.selectedIncident && !neighbour(1))
    .on('click', () => step(1));
}

/** Shows the manuals and the policy for this user, and the way to the incidents beside this one. */
export function showPolicyStrip(): void {
  const place = $('[data-item-id="POLICY_LNK"] .vq-form__label-val[name="POLICY_LNK"]');
  const userType = userDetails.getUserType().toUpperCase();
  if (!documents[userType]) {
    place.empty();
    return;
  }
  const fill = (markup: string) => fillStrip(place, userType, markup);
  drawTemplate('policy_download.vqtpl', { userType }, fill, templateFolder);
}

globalThis.showPolicyDocuments = showPolicyStrip;
