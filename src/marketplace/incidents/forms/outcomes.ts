import { vq } from '#core/root';
import type { FormManager } from '#forms/manager/formManager';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { widgets } from '#workspace/widgets/widgets';
import { closeForm } from '../../common/forms/openForm';
import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox } from '../../common/screens/dialogBox';
import { isInIframe } from '../../common/screens/frame';
import type { IncidentResult } from '../requests/askIncident';
import { refreshIncidents, renewIncident } from './refreshIncidents';

interface Outcome {
  /** The texts for an answer without a message. */
  success: string;
  failure: string;
  /** Runs when the user has closed the message of the success, and may have gone on to another screen. */
  follow(incidentId?: string, isStillHere?: boolean): void;
  /** A page around the app finds the message by this id. */
  modalId?: string;
  /** A theme may style the message of a success by this class. */
  modalClass?: string;
}

const failure = 'Error occured while posting your comment. Please contact support.';
const modalClass = 'successmodalDialog';

function refreshLists(): void {
  for (const id of ['INCIDENT_MASTER_APP', 'ADMIN_INCIDENT_APP']) widgets.getWidget(id)?.refresh();
}

/** A user who has gone on to another screen stays there. */
function showNewIncident(incidentId?: string, isStillHere?: boolean): void {
  if (!incidentId || !isStillHere) return;
  vq.HashManager?.setHash({ WORKSPACE_ID: 'INCIDENT_WS', incId: encodeURIComponent(incidentId) });
}

/** For each kind of step: the messages, and what follows them. */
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

/** Reloads what would show that the form's step has been taken. */
export const reloadFor = (kind: OutcomeKind, form: FormManager): void =>
  outcomes[kind].follow(form.getModelData().INCIDENT_ID as string | undefined, !form.hasEnded);

/** Returns whether the notice was refused because the incident already has one. */
const isDuplicate = (kind: OutcomeKind, { responseCode }: IncidentResult): boolean =>
  kind === 'comment' && responseCode === 'DUPLICATE_INCIDENT';

/** Shows the result of a step. After a refusal the form stays open, with everything that the user has entered. */
export function showOutcome(kind: OutcomeKind, answer: IncidentResult, form?: FormManager): void {
  const { success, failure, follow, modalId, modalClass }: Outcome = outcomes[kind];
  const close = () => form && closeForm(form);
  const { message } = answer;
  if (isSuccess(answer)) {
    form?.model.setDataChanged(false);
    // A form that has ended before its own answer went with its screen.
    const isStillHere = form?.hasEnded ? () => false : noteScreen();
    close();
    const finish = () => follow(answer.INCIDENT_ID, isStillHere());
    showDialogBox('SUCCESS', 'Success', message || success, finish, { modalId, modalClass });
    return;
  }
  // A colleague may have raised the same incident, which the lists then show.
  if (kind === 'creation') refreshLists();
  else renewIncident(form?.getModelData().INCIDENT_ID);
  if (isDuplicate(kind, answer)) {
    const text = message || 'Already incident had been Recommended.';
    showDialogBox('SUCCESS', 'Information', text, close);
  } else {
    const marks = isInIframe() ? { modalId } : {};
    showDialogBox('ERROR', 'Error', message || failure, undefined, marks);
  }
}
