import { type SentRequest, sentForms } from '#core/server/sentForms';
import { mustStay, noteSending } from '#core/server/sentParts';
import type { FormManager } from '../manager/formManager';
import { type StandingForm, standingForms, viewOf } from '../submission/standingForms';
import { closeQuestion } from './cancelQuestion';
import { holdButtons } from './heldButtons';
import { stateOfForm } from './openContainers';

let findPressed = (): Element[] => [];

/** The code that knows the page says in which parts of it the user has pressed last. */
export function locatePresses(find: () => Element[]): void {
  findPressed = find;
}

/** The number of requests for which a form is locked. */
const locks = new WeakMap<HTMLElement, number>();

function changeLocks(view: HTMLElement, difference: 1 | -1): void {
  const count = (locks.get(view) ?? 0) + difference;
  locks.set(view, count);
  view.inert = count > 0;
}

/** Locks the fields and buttons of a form until the returned function is called. A correction would be lost. */
export function lockForm(form: StandingForm): () => void {
  const view = viewOf(form);
  if (!view) return () => {};
  const { activeElement: focused } = view.ownerDocument;
  const releaseButtons = holdButtons(stateOfForm(form as FormManager)?.container);
  changeLocks(view, 1);
  return () => {
    releaseButtons();
    changeLocks(view, -1);
    const { activeElement, body } = view.ownerDocument;
    if (activeElement === body && view.contains(focused)) {
      (focused as HTMLElement).focus({ preventScroll: true });
    }
  };
}

/** Without the load mask, the user goes on working while the request runs. */
function hold({ isChange, sentForms: given, syncMode }: SentRequest): () => void {
  if (!(isChange || given) || syncMode === false) return () => {};
  const named = given as StandingForm[] | undefined;
  const parts = named?.map(viewOf).filter((view) => view !== null) ?? findPressed();
  const forms =
    named ?? standingForms().filter((form) => parts.some((part) => part.contains(viewOf(form))));
  const releases = forms.map(lockForm);
  if (isChange && parts.length > 0) {
    closeQuestion();
    releases.push(noteSending(parts));
  }
  return () => {
    for (const release of releases) release();
  };
}

Object.assign(sentForms, { hold, mustStay });
