import { showErrorWin } from '#core/dialogs/errorWindow';
import type { FormManager } from '#forms/manager/formManager';
import { formElementOf } from '#forms/submission/standingForms';
import { areAlike } from '../../common/templateHelpers/operators';
import { isLeaving } from '../selection/selection';
import { askIncident, type IncidentResult } from './askIncident';

/** The server's summary of the party that an incident is raised against. */
export interface ShowCause extends IncidentResult {
  DEVIATION_COUNT: {
    /** "MILD", "SERIOUS" or "SEVERE". */
    SEVERITY_TYPE?: string;
    REASON_NAME?: string;
    /** The next step that the server recommends. */
    PROCEED_TO?: string;
    /** The server writes both texts of the notice with character references. */
    NOTICE_SUBJECT?: string;
    NOTICE_MESSAGE?: string;
    NOTIFICATION_SUBJECT?: string;
    NOTIFICATION_DATA?: string;
    TO_MAILID?: string;
    COMPETENT_MAILID?: string;
    DEVIATIONS?: { severity?: string; reason?: string; count?: number | string }[];
  };
  /** The names of the seller's goods that the incident is about. */
  VALUES?: string[] | null;
}

const isSummary = (answer: IncidentResult): answer is ShowCause => Boolean(answer.DEVIATION_COUNT);

/** Returns false once the user is back at the list, or has opened something over the form. */
function isInReach(form: FormManager): boolean {
  const element = formElementOf(form);
  return element !== null && element.getClientRects().length > 0 && !element.closest('[inert]');
}

/**
 * Loads the summary with which a notice, a mail or an action against a party starts, for the values of the form for
 * actions. Resolves without one if the user has been told why, or has gone on to something else.
 */
export async function askShowCause(actions: FormManager): Promise<ShowCause | undefined> {
  const { model } = actions;
  const incidentId = model.getValue('INCIDENT_ID');
  const answer = await askIncident('GET_SHOW_CAUSE', model.getModelData());
  const hasGoneOn = isLeaving() || !areAlike(model.getValue('INCIDENT_ID'), incidentId);
  if (!answer || actions.hasEnded || hasGoneOn || !isInReach(actions)) return undefined;
  if (isSummary(answer)) return answer;
  showErrorWin(answer.message);
  return undefined;
}
