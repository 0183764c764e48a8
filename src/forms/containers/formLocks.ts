import { latestStep } from '#core/events/latestStep';
import { type SentRequest, sentForms } from '#core/server/sentForms';
import { mustStay, noteSending } from '#core/server/sentParts';
import type { FormManager } from '../manager/formManager';
import { lockFields } from '../submission/lockPart';
import { type StandingForm, standingForms, viewOf } from '../submission/standingForms';
import { closeQuestion } from './cancelQuestion';
import { holdButtons } from './heldButtons';
import { stateOfForm } from './openContainers';

const presses = {
  /** Returns the parts of the page in which the user has pressed last: a widget, and the windows over it. */
  findPressed: (): Element[] => [],
  /** Returns those from which code goes on to another screen now, or nothing if the user hasn't pressed anywhere. */
  findLeading: (): Element[] | undefined => undefined,
};

/** The code that knows the page replaces these operations. */
export function locatePresses(operations: typeof presses): void {
  Object.assign(presses, operations);
}

interface Step {
  /** Where the user had pressed at its start. */
  senders: Element[];
  leading: Element[] | undefined;
  isUsers: boolean;
}

/** Set while a later part of a step runs, as after an answer. */
let begun: Step | undefined;

const findSenders = () => begun?.senders ?? presses.findPressed();

/**
 * Returns the parts of the page whose entries are up to the code that goes on to another screen now, or nothing if that
 * doesn't follow a press.
 */
export const findLeading = (): Element[] | undefined =>
  begun ? begun.leading : presses.findLeading();

/**
 * Returns whether what happens now follows a step of the user's own. They may have gone on to a form since that began, and
 * would lose what they have entered there.
 */
export const followsUsersStep = (): boolean => latestStep.isUsers || begun?.isUsers === true;

function withinStep<Given extends unknown[]>(callback: (...given: Given) => void) {
  const step = {
    senders: findSenders(),
    leading: findLeading(),
    isUsers: followsUsersStep(),
  };
  return (...given: Given) => {
    const outer = begun;
    begun = step;
    try {
      callback(...given);
    } finally {
      begun = outer;
    }
  };
}

/** Locks the fields and buttons of a form until the returned function is called. */
export function lockForm(form: StandingForm): () => void {
  const releaseFields = lockFields(form);
  const releaseButtons = holdButtons(stateOfForm(form as FormManager)?.container);
  return () => {
    releaseButtons();
    releaseFields();
  };
}

/** Without the load mask, the user goes on working while the request runs. */
function hold({ isChange, sentForms: given, syncMode }: SentRequest): (answer?: unknown) => void {
  if (!(isChange || given) || syncMode === false) return () => {};
  const named = given as StandingForm[] | undefined;
  const parts = named?.map(viewOf).filter((view) => view !== null) ?? findSenders();
  const forms =
    named ?? standingForms().filter((form) => parts.some((part) => part.contains(viewOf(form))));
  const releases = forms.map(lockForm);
  if (isChange && parts.length > 0) {
    closeQuestion(forms);
    releases.push(noteSending(parts));
  }
  return (answer) => {
    for (const release of releases) release();
    if (isChange) for (const form of forms) form.handleAnswer?.(answer);
  };
}

Object.assign(sentForms, { hold, withinStep, mustStay });
