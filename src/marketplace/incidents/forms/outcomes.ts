import { vq } from '#core/root';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { widgets } from '#workspace/widgets/widgets';
import { closeForm } from '../../common/forms/openForm';
import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox } from '../../common/screens/dialogBox';
import { isInIframe } from '../../common/screens/frame';
import type { IncidentResult } from '../requests/askIncident';
import { refreshIncidents } from './refreshIncidents';

interface Outcome {
  /** These texts serve when the server sends none. */
  success: string;
  failure: string;
  /** Runs when the user has read of the success. */
  follow(incidentId?: string): void;
  /** A page around the app knows the message by this id. */
  modalId?: string;
  /** A theme may style the message of a success by this class. */
  modalClass?: string;
}

const failure = 'Error occured while posting your comment. Please contact support.';
const modalClass = 'successmodalDialog';

function refreshLists(): void {
  for (const id of ['INCIDENT_MASTER_APP', 'ADMIN_INCIDENT_APP']) widgets.getWidget(id)?.refresh();
}

function showNewIncident(incidentId?: string): void {
  if (incidentId) {
    vq.HashManager?.setHash({ WORKSPACE_ID: 'INCIDENT_WS', incId: encodeURIComponent(incidentId) });
  }
}

/** Says what the user learns of each kind of step, and what happens then. */
const outcomes = {
  action: {
    success: 'Action posted successfully.',
    failure,
    follow: refreshIncidents,
    modalClass,
  },
  comment: {
    success: 'Comment posted successfully.',
    failure,
    follow: refreshIncidents,
    modalClass,
  },
  recommendation: {
    success: 'Recommendation added successfully.',
    failure: 'Error occured while posting your recommendation. Please contact support.',
    follow: refreshIncidents,
  },
  creation: {
    success: 'Incident created successfully.',
    failure: 'Error occured while creating the incident. Please contact support.',
    follow: refreshLists,
    modalId: 'IFRAME_MODAL_DIALOG',
  },
  report: { success: 'Incident created Successfully.', failure, follow: showNewIncident },
} satisfies Record<string, Outcome>;

export type OutcomeKind = keyof typeof outcomes;

/** Says whether a notice was not sent because the incident has one already. */
const isDuplicate = (kind: OutcomeKind, { responseCode }: IncidentResult): boolean =>
  kind === 'comment' && responseCode === 'DUPLICATE_INCIDENT';

/** Tells how a step has ended. After a refusal the form stays, with all that was typed. */
export function showOutcome(kind: OutcomeKind, answer: IncidentResult, form?: FormManager): void {
  const { success, failure, follow, modalId, modalClass }: Outcome = outcomes[kind];
  const close = () => form && closeForm(form);
  const message = htmlEncode(answer.message);
  if (isSuccess(answer)) {
    close();
    const finish = () => follow(answer.INCIDENT_ID);
    showDialogBox('SUCCESS', 'Success', message || success, finish, { modalId, modalClass });
  } else if (isDuplicate(kind, answer)) {
    const text = message || 'Already incident had been Recommended.';
    showDialogBox('SUCCESS', 'Information', text, close);
  } else {
    const marks = isInIframe() ? { modalId } : {};
    showDialogBox('ERROR', 'Error', message || failure, undefined, marks);
  }
}
