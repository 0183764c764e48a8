import { isOlder, versionOf } from '../../../core/versions';
import type { Incident } from '../incident';
import { isBetweenParties } from './step';

/**
 * Returns what users judge by when they decide about an incident: all of it but comments and documents. The first
 * comment of the accused only shows that the parties are talking.
 */
const stateOf = ({ thread, documents, INCIDENT_STATUS, ...facts }: Incident) => ({
  ...facts,
  INCIDENT_STATUS: isBetweenParties({ INCIDENT_STATUS }) ? 'Pending' : INCIDENT_STATUS,
  steps: thread.filter(({ type }) => type !== 'RESPONSE'),
});

/** Belongs into an incident's record and its entry on a watch list. Forms that open from there bring it back. */
export const stateVersion = (incident: Incident) => ({
  STATE_VERSION: versionOf(stateOf(incident)).VERSION,
});

interface Change {
  userName: string;
  from: string;
  to: string;
}

/** The oldest change comes first. */
const changes = new WeakMap<Incident, Change[]>();

/** Puts the next state of an incident into force. */
export function enterState(incident: Incident, next: Incident, userName: string): void {
  const { STATE_VERSION: from } = stateVersion(incident);
  Object.assign(incident, next);
  const { STATE_VERSION: to } = stateVersion(incident);
  changes.set(incident, [...(changes.get(incident) ?? []), { userName, from, to }]);
}

/** Returns the version to which the user's own steps have led from this one, maybe in another window. */
export const versionAfterOwn = (version: unknown, incident: Incident, userName: string): unknown =>
  (changes.get(incident) ?? [])
    .filter((change) => change.userName === userName)
    .reduce((reached, { from, to }) => (from === reached ? to : reached), version);

/** Returns whether a decision is about an older state of the incident, and would change the present one. */
export const isOutdated = (version: unknown, incident: Incident, next: Incident): boolean =>
  isOlder({ version, stored: stateOf(incident), next: stateOf(next) });
