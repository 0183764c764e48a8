import { isOlder, versionOf } from '../../../core/versions';
import type { Incident } from '../incident';

/** Returns what users judge by when they decide about an incident: all of it but comments and documents. */
const stateOf = ({ thread, documents, ...facts }: Incident) => ({
  ...facts,
  steps: thread.filter(({ type }) => type !== 'RESPONSE'),
});

/** Belongs into an incident's record and its entry on a watch list. Forms that open from there bring it back. */
export const stateVersion = (incident: Incident) => ({
  STATE_VERSION: versionOf(stateOf(incident)).VERSION,
});

/** Returns whether a decision is about an older state of the incident, and would change the present one. */
export const isOutdated = (version: unknown, incident: Incident, next: Incident): boolean =>
  isOlder({ version, stored: stateOf(incident), next: stateOf(next) });
