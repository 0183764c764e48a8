import type { Incident } from '../incident';
import { type IncidentFacts, makeIncident } from './makeIncident';

const LAST_PREPARED_ID = 1000;

/** The incidents of one server. */
export class Incidents {
  /** In the order of the lists, the newest first. A test may replace them. */
  all: Incident[];

  constructor(all: Incident[]) {
    this.all = all;
  }

  find(id: unknown): Incident | undefined {
    return this.all.find(({ INCIDENT_ID }) => INCIDENT_ID === String(id));
  }

  /** Makes an incident with the next number, without storing it. */
  make(facts: Omit<IncidentFacts, 'INCIDENT_ID'>): Incident {
    const numbers = this.all.map(({ INCIDENT_ID }) => Number(INCIDENT_ID));
    const last = Math.max(LAST_PREPARED_ID, ...numbers);
    return makeIncident({ ...facts, INCIDENT_ID: String(last + 1) });
  }
}
