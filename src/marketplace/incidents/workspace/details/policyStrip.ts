import { vq } from '#core/root';
import { everyTap, onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import { openDocument } from '../../../common/documents/openPDF';
import { isPhone } from '../../../common/screens/isPhone';
import { getValueForKey } from '../../../common/session/settings';
import { userDetails } from '../../../common/session/userDetails';
import { templateFolder } from '../../../common/templateFolder';
import { areAlike } from '../../../common/templateHelpers/operators';
import type { IncidentRecord } from '../../incidentRecord';
import { wantedIncidentId } from '../../selection/selection';
import { incidentStatuses } from '../../statuses';
import { chooseStatus } from '../list/listChoice';
import { showIncident } from '../showIncident';

declare global {
  var showPolicyDocuments: typeof showPolicyStrip;
}

const policy = { 'download-im-policy': 'ADMIN_INC_MGT_POLICY' };

/** The setting with the document's address for each link of the strip. */
const documents: Record<string, Record<string, string>> = {
  BUYER: { 'download-user-manual': 'BUYER_INC_MGT_POLICY', ...policy },
  SELLER: { 'download-user-manual': 'SELLER_INC_MGT_POLICY', ...policy },
  ADMIN: {
    'download-buyer-user-manual': 'BUYER_INC_MGT_POLICY',
    'download-seller-user-manual': 'SELLER_INC_MGT_POLICY',
    ...policy,
  },
};

/** Returns the incident this many rows below the selected one, if it is on the same page. */
function neighbour(steps: number): IncidentRecord | undefined {
  const records = vq.zav.INCIDENT_APP_DATA_STORE ?? [];
  const index = records.findIndex(({ INCIDENT_ID }) => areAlike(INCIDENT_ID, wantedIncidentId()));
  return index < 0 ? undefined : records[index + steps];
}

/** If the list shows a single incident, this lists all with the same status, so that there is a next one. */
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

function fillStrip(strip: JQuery, userType: string, markup: string): void {
  // The field's label would pass a tap between the buttons on to the first of them.
  strip.closest('label').attr('for', '');
  strip.empty().prop('innerHTML', markup);
  for (const [linkId, setting] of Object.entries(documents[userType] ?? {})) {
    strip.find(`#${linkId}`).on(
      'click',
      onFirstTap(() => openDocument(String(getValueForKey(setting)))),
    );
  }
  strip.find('.prev_nxt').toggle(!isPhone());
  strip
    .find('#previousAction')
    .prop('disabled', !neighbour(-1))
    .on(
      'click',
      everyTap(() => step(-1)),
    );
  strip
    .find('#nextAction')
    .prop('disabled', !vq.zav.selectedIncident && !neighbour(1))
    .on(
      'click',
      everyTap(() => step(1)),
    );
}

/** Shows this user's manuals and policy, and the buttons for the next and the previous incident. */
export function showPolicyStrip(): void {
  const strip = $('[data-item-id="POLICY_LNK"] .vq-form__label-val[name="POLICY_LNK"]');
  const userType = userDetails.getUserType().toUpperCase();
  if (!documents[userType]) {
    strip.empty();
    return;
  }
  const fill = (markup: string) => fillStrip(strip, userType, markup);
  drawTemplate('policy_download.vqtpl', { userType }, fill, templateFolder);
}

globalThis.showPolicyDocuments = showPolicyStrip;
