import type { ModelData } from '#forms/model/modelData';
import type { IncidentRecord } from '../incidentRecord';

/** The version counts all decisions about the entry's incident, also the user's own. */
type WatchListEntry = Pick<IncidentRecord, 'STATE_VERSION'>;

/** An entry on the sellers' watch list. */
export interface SellerEntry extends WatchListEntry {
  reason?: string;
  other_reason?: string;
  /** Names, separated by commas. */
  additional_controls?: string;
  /** "insert" for an incident that has no entry yet. */
  newIncident?: string;
  incident_id?: string;
  INCIDENT_ID?: string;
  watchlist_status?: string;
  blacklist_status?: string;
  advisory_status?: string;
}

export interface BuyerEntry extends WatchListEntry {
  reason?: string;
  incident_id?: string;
  pymntdue_ind?: string;
}

/** The form's box for each sanction of an entry. Only the first sanction that is set counts. */
const sanctions = [
  ['watchlist_status', 'WATCHLIST_STATUS'],
  ['blacklist_status', 'SUSPENDED_STATUS'],
  ['advisory_status', 'ADVISORY_STATUS'],
] as const;

export const sanctionBoxes: readonly string[] = sanctions.map(([, box]) => box);

/** The value of a ticked box is its own name in lower case. */
const boxValues = (ticked?: string): ModelData =>
  Object.fromEntries(sanctionBoxes.map((box) => [box, box === ticked ? box.toLowerCase() : '']));

/** Returns the values with which the form for a seller's entry opens. */
export function sellerEntryValues(entry: SellerEntry): ModelData {
  const [, box] = sanctions.find(([flag]) => entry[flag] === 'Y') ?? [];
  const controls = (entry.additional_controls ?? '').split(',');
  return {
    REASON: entry.reason,
    OTHER_REASON: entry.other_reason,
    ...(controls[0] && { ADDITIONAL_CONTROLS: controls }),
    ...(entry.newIncident === 'insert'
      ? { INCIDENT_ID: entry.INCIDENT_ID }
      : { INCIDENT_ID: entry.incident_id, ACTION: 'UPDATE' }),
    ...(box && boxValues(box)),
    STATE_VERSION: entry.STATE_VERSION,
  };
}

/** Returns the values with which the form for a buyer's entry opens. */
export const buyerEntryValues = (entry: BuyerEntry): ModelData => ({
  REASON: entry.reason,
  INCIDENT_ID: entry.incident_id,
  ACTION: 'UPDATE',
  STATUS: entry.pymntdue_ind === 'Y' ? 'Delayed_buyer' : 'Delayed_CRAC',
  STATE_VERSION: entry.STATE_VERSION,
});
