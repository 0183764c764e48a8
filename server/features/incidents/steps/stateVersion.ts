import { isDeepStrictEqual } from 'node:util';
import { versionOf } from '../../../core/versions';
import type { Incident } from '../incident';

/**
 * Belongs into an incident's record, where it changes with each decision of somebody else than this user, and into its
 * entry on a watch list, where it has no user and changes with each decision. Forms that open from there bring it back.
 */
export const stateVersion = ({ deciders }: Incident, userName?: string) => ({
  STATE_VERSION: versionOf(deciders.filter((name) => name !== userName)).VERSION,
});

/** Returns whether a step decides something. Comments and documents don't, and neither does a step that was sent again. */
export const isDecision = (incident: Incident, next: Incident): boolean =>
  next.thread.at(-1)?.type !== 'RESPONSE' && !isDeepStrictEqual(next, incident);
