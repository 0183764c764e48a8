/*
 * Turns the incidents raised against the user into the flags and the reason for the seller's app.
 * Incidents without a sanction are dropped first.
 */
import type { Context } from '../../core/marketplace';
import { watchReason } from './records/reasons';
import { incidentsFor } from './state';

/** Returns the sanctions against a seller and their reasons, for the seller's app. */
export function standingOf(context: Context) {
  const against = incidentsFor(context, 'RAISED_AGAINST').filter(
    ({ ACTION_TAKEN = 'NONE' }) => ACTION_TAKEN !== 'NONE',
  );
  const isUnder = (action: string) =>
    String(against.some(({ ACTION_TAKEN }) => ACTION_TAKEN === action));
  // Several flags can be 'true' at once, but the reason comes from the first sanctioned incident
  // alone.
  return {
    slrWatchlistInd: isUnder('WATCHLIST'),
    slrDefaulterInd: isUnder('NOTIFIED'),
    slrSuspendedInd: isUnder('SUSPEND'),
    slrDisabledInd: isUnder('DISABLE'),
    slrReason: against[0] ? watchReason(against[0]) : '',
  };
}
