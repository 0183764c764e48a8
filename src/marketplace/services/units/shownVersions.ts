import { versionsIn } from '#core/values/recordVersions';
import type { Unit } from './unitRecords';

let versions = '';

/** Returns the versions of the units as a field of a request, or an empty text if the server gives none. */
export const unitVersions = (units: Unit[]): string => versionsIn('consumable_unit_data_id', units);

/** Call this for each list of units that the user gets to see. */
export function rememberVersions(units: Unit[]): void {
  versions = unitVersions(units);
}

/**
 * Returns the versions of the units that the user sees. A review approves all units, so the server needs these to refuse
 * one that would approve units which the user hasn't seen.
 */
export const shownVersions = (): string => versions;
