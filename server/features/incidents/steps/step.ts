import type { Addressee, Incident, Role, Side, Step } from '../incident';

/** The user who takes a step. An administrator is on neither side. */
export interface Actor {
  userId: string;
  name: string;
  role: Role;
  side?: Side;
  now: Date;
}

/** The values of the form for the step. */
export type StepData = Record<string, unknown>;

/** Takes a step, or returns why that is impossible. */
export type TakeStep = (incident: Incident, data: StepData, actor: Actor) => string | undefined;

export const textIn = (data: StepData, name: string): string => String(data[name] ?? '').trim();

export const nameOf = ({ INCIDENT_ID }: Incident) => `Incident ${INCIDENT_ID}`;

/** Returns whether the parties have not involved the marketplace yet. */
export const isBetweenParties = ({ INCIDENT_STATUS }: Incident) =>
  INCIDENT_STATUS === 'Pending' || INCIDENT_STATUS === 'In-Progress';

interface Telling extends Pick<Step, 'type' | 'message' | 'action'> {
  to?: Addressee[];
}

/** Adds the step to the thread. After a lost answer the same step may be sent again, but it is added only once. */
export function tell(incident: Incident, actor: Actor, telling: Telling): void {
  const { type, action, message, to = [] } = telling;
  const { name: by, role, now } = actor;
  const last = incident.thread.at(-1);
  const isRepeated =
    last?.type === type && last.action === action && last.message === message && last.by === by;
  if (!isRepeated) {
    incident.thread.push({ type, action, message, by, role, at: now.toISOString(), to });
  }
}
