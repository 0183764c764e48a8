import type { Owner } from '#core/components/lifetime';
import { leaving } from '#core/leaving/leaving';
import '#core/dialogs/dialog';
import { finishTyping } from '#core/events/finishTyping';
import type { Dialog } from '#core/needs';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { FormManager } from '../manager/formManager';
import {
  formsLostWith,
  losesWithPage,
  type StandingForm,
  viewOf,
} from '../submission/standingForms';

let question: Dialog | undefined;
let askedAt = Number.NEGATIVE_INFINITY;

export const isAsking = (): boolean => question?.isOpen?.() === true;

/** Runs the callback at once, or when the user has answered the question. */
export function whenAnswered(run: () => void): void {
  if (isAsking()) void leaving.untilAnswered().then(run);
  else run();
}

/** Returns whether the question has opened only now, so that a key pressed twice in haste isn't meant for it. */
export const hasJustAsked = (): boolean => isAsking() && performance.now() - askedAt < 400;

/** Would be lost with the user's step. */
let askedAbout: Owner[] = [];

/**
 * Asks the user whether to discard the entered values. When `onConfirm` runs, the dialog has
 * closed. While the question is open, it is not asked again. It closes by itself once these forms
 * have ended, as after a late answer to what the user has sent. The reason comes before the question.
 */
export function askToCancel(onConfirm: () => void, forms: Owner[] = [], reason = ''): void {
  if (question?.isOpen?.()) return;
  const text =
    VRB.getFWBundleValue('LBL_CANCEL_CONFIRM') || 'Leave the form? What you entered will be lost.';
  const dialog: Dialog = new vq.Dialog({
    dialogType: 'WARNING',
    title: frameworkText('LBL_CONFIRMATION', 'Confirmation'),
    message: reason ? `${reason}\n${text}` : text,
    cancelHandler: () => dialog.close(),
    okHandler() {
      dialog.close();
      onConfirm();
    },
  });
  question = dialog;
  askedAbout = forms;
  askedAt = performance.now();
  dialog.show();
  for (const form of forms) {
    form.own(() => {
      if (forms.every(({ hasEnded }) => hasEnded) && dialog.isOpen?.()) dialog.close();
    });
  }
}

/**
 * Call this when the values of these forms are being sent after all, as by code that doesn't wait for the user's answer.
 * A question about others stays.
 */
export function closeQuestion(sent: Owner[]): void {
  const isAboutOthers = askedAbout.some((form) => !sent.includes(form));
  if (!isAboutOthers) withdrawQuestion();
}

/** Call this when another form opens below the question, which would then seem to be about that one. */
export function withdrawQuestion(): void {
  if (question?.isOpen?.()) question.close();
}

interface Loss {
  /** The part of the page that the step closes. Without it, all of the page. */
  part?: Element;
  /** Parts whose entries are up to the code that takes the step. */
  ownParts?: Element[];
  /** Some entries outlive their screen, and are lost only by a step that leaves the page. */
  leavesPage?: boolean;
}

/**
 * Asks the user before a step if they would lose something with that. The step gets the forms in question. Returns whether
 * it has to wait for the answer.
 */
export function askBeforeLoss(
  step: (lost: StandingForm[]) => void,
  { part, ownParts, leavesPage = false }: Loss,
): boolean {
  finishTyping();
  const lost = formsLostWith(part, ownParts);
  const mustAsk = leavesPage ? losesWithPage(ownParts) : lost.length > 0;
  if (mustAsk) askToCancel(() => step(lost), lost);
  return mustAsk;
}

/**
 * Leaves a form at once if the user loses nothing by that, and otherwise asks first. If the form stays after all, as when
 * the next screen can't be loaded, later steps ask again.
 */
export function leaveForm(form: FormManager | undefined, leave: () => void): void {
  const view = form && viewOf(form);
  if (!view || !askBeforeLoss(leave, { part: view })) leave();
}
