/*
 * Turns incidents on which an action was recorded into rows for two watch lists, one for accused
 * sellers and one for accused buyers. Both lists filter with isOnList and the accused role, then
 * take their common fields from entry. Seller rows add one flag per sanction, while buyer rows
 * carry a single flag for delayed payment.
 */
import { type Incident, SELLER_SANCTIONS } from '../incident';
import { watchReason } from '../records/reasons';
import { dayText } from '../records/times';
import { stateVersion } from '../steps/stateVersion';
import { fromIncidents } from './adminLists';

const entry = (incident: Incident) => ({
  incident_id: incident.INCIDENT_ID,
  reason: incident.ACTION_REASON ?? '',
  reason_text: watchReason(incident),
  other_reason: incident.ACTION_OTHER_REASON ?? '',
  raised_on: dayText(incident.CREATED_AT),
  ...stateVersion(incident),
});

/** Without a sanction the first flag is "N". */
const flagsOf = ({ ACTION_TAKEN }: Incident) => ({
  ...Object.fromEntries(
    Object.entries(SELLER_SANCTIONS).map(([action, flag]) => [
      flag,
      action === ACTION_TAKEN ? 'Y' : '',
    ]),
  ),
  ...(ACTION_TAKEN === 'NONE' && { watchlist_status: 'N' }),
});

/**
 * An action of 'NONE' also puts an incident on the list, since only undefined is left out. Such a
 * seller's row carries the watchlist_status 'N'.
 */
const isOnList = ({ ACTION_TAKEN }: Incident) => ACTION_TAKEN !== undefined;

/** Serves the sellers' watch list, which is grouped by the seller's name. */
export const sellerWatchRecords = fromIncidents((incidents) =>
  incidents
    .filter((one) => isOnList(one) && one.RAISED_AGAINST_ROLE === 'SELLER')
    .map((incident) => ({
      seller_name: incident.SELLER_NAME,
      ...entry(incident),
      additional_controls: incident.ADDITIONAL_CONTROLS ?? '',
      ...flagsOf(incident),
    })),
);

/** Serves the buyers' watch list, which is grouped by the buyer's department. */
export const buyerWatchRecords = fromIncidents((incidents) =>
  incidents
    .filter((one) => isOnList(one) && one.RAISED_AGAINST_ROLE === 'BUYER')
    .map((incident) => ({
      buyer_name: incident.BUYER_DEPARTMENT,
      ...entry(incident),
      pymntdue_ind: incident.ACTION_TAKEN === 'Delayed_buyer' ? 'Y' : 'N',
    })),
);
