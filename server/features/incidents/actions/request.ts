import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { hasRole, isInGroup } from '../../../core/sessions/roles';
import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import { refused } from '../../orders/records/outcome';
import { INCIDENT_STATUSES, type Incident, isSettled } from '../incident';
import { actorOn, findIncidentFor } from '../state';
import { NOTICE_IS_OPEN } from '../steps/byAdministrators';
import { isDecision, stateVersion } from '../steps/stateVersion';
import { nameOf, type StepData, type TakeStep } from '../steps/step';

/** Returns the values of the form. In a report on an offer they are nested one level deeper. */
export function readForm(fields: Fields): StepData {
  if (!fields.JSON_DATA) return objectInField(fields, 'commentData');
  const { commentData } = objectInField(fields, 'JSON_DATA');
  return typeof commentData === 'string'
    ? objectInField({ commentData }, 'commentData')
    : ((commentData ?? {}) as StepData);
}

const unknown = (id: unknown) => `There is no incident "${id ?? ''}".`;

/** Finds the incident that a request names. The incident of another party is refused like an unknown one. */
export function askedIncident(fields: Fields, context: Context): Incident {
  const { INCIDENT_ID } = readForm(fields);
  const incident = findIncidentFor(context, INCIDENT_ID);
  if (!incident) throw new RequestFault(unknown(INCIDENT_ID));
  return incident;
}

/** Returns why the user cannot act on incidents, or undefined. */
export function refusalOf({ user }: Context, isAnswer = false): string | undefined {
  if (isInGroup(user, 'INCIDENT VIEWER')) return 'You can only read incidents.';
  const isHelpDesk = isInGroup(user, 'HELPDESK ADMIN');
  return isHelpDesk && !isAnswer ? 'The help desk can only answer incidents.' : undefined;
}

interface Rules {
  /** True if the parties may also take this step. */
  isForParties?: boolean;
  /** True for a step that decides nothing. The help desk may also take it. */
  isAnswer?: boolean;
  /**
   * True for a change of a watch list's entry, which outlives the incident. The form replaces the whole entry, so an
   * older one would also undo the user's own change from another window.
   */
  isOfEntry?: boolean;
  /** Applies the effects of the step outside the incident. */
  follow?: (incident: Incident, context: Context) => void;
}

/** Returns why the step is refused, or undefined. */
function take(step: TakeStep, rules: Rules, data: StepData, context: Context): string | undefined {
  const lackOfRight = refusalOf(context, rules.isAnswer);
  if (lackOfRight) return lackOfRight;
  if (!rules.isForParties && !hasRole(context.user, 'admin')) {
    return 'This is for administrators only.';
  }
  const incident = findIncidentFor(context, data.INCIDENT_ID);
  if (!incident) return unknown(data.INCIDENT_ID);
  if (isSettled(incident) && !rules.isOfEntry) {
    return `${nameOf(incident)} is ${INCIDENT_STATUSES[incident.INCIDENT_STATUS].toLowerCase()}.`;
  }
  // Only the result shows whether the step decides something.
  const { thread, recommendations } = incident;
  const next = { ...incident, thread: [...thread], recommendations: [...recommendations] };
  const refusal = step(next, data, actorOn(incident, context));
  if (refusal) return refusal;
  if (isDecision(incident, next)) {
    const { name } = context.user;
    // Scripts may send no version.
    const { STATE_VERSION: seen } = data;
    const present = stateVersion(incident, rules.isOfEntry ? undefined : name).STATE_VERSION;
    if (seen && seen !== present && !rules.isAnswer) {
      return `${nameOf(incident)} has changed since you opened this form, so nothing is done yet. Close the form, and look at the incident again.`;
    }
    next.deciders = [...incident.deciders, name];
  }
  Object.assign(incident, next);
  rules.follow?.(incident, context);
}

/** Makes an action that takes a step on the incident which its form names. */
export const onIncident =
  (step: TakeStep, rules: Rules = {}): Action =>
  (fields, context) => {
    const data = readForm(fields);
    const refusal = take(step, rules, data, context);
    if (refusal === NOTICE_IS_OPEN) return { responseCode: refusal };
    if (refusal) return refused(refusal);
    return { responseCode: 'SUCCESS', INCIDENT_ID: String(data.INCIDENT_ID) };
  };
