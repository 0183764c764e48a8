import type { Addressee, Incident, Role, Side, Step } from '../incident';

/** Tells who takes a step. An administrator stands on neither side. */
export interface Actor {
  userId: string;
  name: string;
  role: Role;
  side?: Side;
  now: Date;
}

/** Holds the values of the form that asks for the step. */
export type StepData = Record<string, unknown>;

/** Takes a step and returns nothing, or returns why it cannot be taken. */
export type TakeStep = (incident: Incident, data: StepData, actor: Actor) => string | undefined;

export const textIn = (data: StepData, name: string): string => String(data[name] ?? '').trim();

export const nameOf = ({ INCIDENT_ID }: Incident) => `Incident ${INCIDENT_ID}`;

/** The parties have not called the marketplace yet. */
export const isBetweenParties = ({ INCIDENT_STATUS }: Incident) =>
  INCIDENT_STATUS === 'Pending' || INCIDENT_STATUS === 'In-Progress';

interface Telling extends Pick<Step, 'type' | 'message' | 'action'> {
  to?: Addressee[];
}

/** Adds the step to the thread, once if it is sent again because its answer got lost. */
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
