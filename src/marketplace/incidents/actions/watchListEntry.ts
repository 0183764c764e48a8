import type { ModelData } from '#forms/model/modelData';

/** Describes an entry on the sellers' watch list. */
export interface SellerEntry {
  reason?: string;
  other_reason?: string;
  /** Holds names with commas between them. */
  additional_controls?: string;
  /** Is "insert" for an incident that has no entry yet. */
  newIncident?: string;
  incident_id?: string;
  INCIDENT_ID?: string;
  watchlist_status?: string;
  blacklist_status?: string;
  advisory_status?: string;
}

export interface BuyerEntry {
  reason?: string;
  incident_id?: string;
  pymntdue_ind?: string;
}

/** Maps each sanction of an entry to its box in the form. The first that is set counts alone. */
const sanctions = [
  ['watchlist_status', 'WATCHLIST_STATUS'],
  ['blacklist_status', 'SUSPENDED_STATUS'],
  ['advisory_status', 'ADVISORY_STATUS'],
] as const;

export const sanctionBoxes: readonly string[] = sanctions.map(([, box]) => box);

/** A box that is ticked has its own name in small letters as its value. */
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
  };
}

/** Returns the values with which the form for a buyer's entry opens. */
export const buyerEntryValues = (entry: BuyerEntry): ModelData => ({
  REASON: entry.reason,
  INCIDENT_ID: entry.incident_id,
  ACTION: 'UPDATE',
  STATUS: entry.pymntdue_ind === 'Y' ? 'Delayed_buyer' : 'Delayed_CRAC',
});
