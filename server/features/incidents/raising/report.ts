import type { Context } from '../../../core/marketplace';
import type { IncidentFacts } from '../records/makeIncident';
import { findReason, type REASONS } from '../records/reasons';
import type { StepData } from '../steps/step';

type Facts = Omit<IncidentFacts, 'INCIDENT_ID' | 'CREATED_AT'>;

/** Returns the data of an incident from a form, or the reason why it cannot be raised. */
export type ReadReport = (data: StepData, context: Context) => Facts | string;

export const NO_REASON = 'Please choose a reason.';

/** Returns the fields that follow from the chosen reason, if there is one. */
export function reasonFacts(subject: keyof typeof REASONS, id: unknown, about: string) {
  const reason = findReason(subject, id);
  return (
    reason && {
      REASON: reason.text,
      TITLE: `${reason.text}: ${about}`,
      ADMIN_SEVERITY: reason.severity,
    }
  );
}
