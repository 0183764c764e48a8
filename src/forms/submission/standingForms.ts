import type { Owner } from '#core/components/lifetime';
import { isBeingSent } from '#core/leaving/sentParts';
import type { FormWrapper } from '../contract/wrapper';
import type { FormManager } from '../manager/formManager';
import { hasUnsentInput } from './unsentInput';

/** A form, or a table in which the user enters something just as well. */
export type StandingForm = Owner & {
  getFormView(): unknown;
  readonly wrapper?: Pick<FormWrapper, 'getFormElement'>;
  /** Tells whether a request that goes out now may save what stands here, though it doesn't say that it changes anything. */
  maySave?(): boolean;
  /** Runs with the answer to a change that was sent from here, whatever that says. */
  handleAnswer?(answer: unknown): void;
};

export type DrawnForm = Pick<StandingForm, 'getFormView' | 'wrapper'>;

/** Returns null before the form is drawn. The desktop has a component in place of the element. */
export function viewOf(form: Pick<StandingForm, 'getFormView'>): HTMLElement | null {
  const view = form.getFormView() as HTMLElement | { element?: HTMLElement };
  return view instanceof HTMLElement ? view : (view.element ?? null);
}

/** Returns the element with the form's fields. Notices in the view stand beside it. */
export const formElementOf = (form: DrawnForm): HTMLElement | null =>
  form.wrapper?.getFormElement?.() ?? viewOf(form);

/** Each form on the screen, with a function that tells whether the user would lose anything with it. */
const standing = new Map<StandingForm, () => boolean>();

/** From now on, the user is asked before a step of their own closes this table together with its screen. */
export function standWithInput(form: StandingForm, hasInput: () => boolean): void {
  if (form.hasEnded) return;
  standing.set(form, hasInput);
  form.own(() => standing.delete(form));
}

/** The same for a form. One that only filters or looks something up has no entries to lose. */
export const standOnScreen = (form: FormManager, isFilter = false): void =>
  standWithInput(form, () => !isFilter && hasUnsentInput(form));

export const standingForms = (): StandingForm[] => [...standing.keys()];

/** Each tells whether there are entries that outlive their screen, but not the page. */
const entriesOfPage: (() => boolean)[] = [];

/** From now on, the user is asked before they leave the page with these entries. Steps to other screens keep them. */
export function keepOnPage(hasEntries: () => boolean): void {
  entriesOfPage.push(hasEntries);
}

/** The user has just agreed to lose what stands in these. */
const givenUp = new Set<StandingForm>();

/** Returns whether the user has left a form, or has agreed to leave it, which may close it a moment later. */
export const isLeft = (form: StandingForm): boolean => form.hasEnded || givenUp.has(form);

/** What a step of the user's leads to, such as one back in the browser, follows within this many milliseconds. */
const stepTime = 1000;

/**
 * Returns the forms whose entries the user would lose with a part of the page, or with all of it. What is on its way to
 * the server doesn't count, and neither does what stands in the given parts, as where a step was taken by business code.
 */
export const formsLostWith = (part?: Element, ownParts: Element[] = []): StandingForm[] =>
  [...standing]
    .filter(([form]) => !part || part.contains(viewOf(form)))
    .filter(([form]) => !ownParts.some((own) => own.contains(viewOf(form))))
    .filter(([form, hasInput]) => !givenUp.has(form) && hasInput() && !isBeingSent(viewOf(form)))
    .map(([form]) => form);

/**
 * Returns whether the user would lose anything with the page, as by a reload. What stands in the given parts doesn't count,
 * but entries that outlive their screen stand in none.
 */
export const losesWithPage = (ownParts?: Element[]): boolean =>
  formsLostWith(undefined, ownParts).length > 0 || entriesOfPage.some((hasEntries) => hasEntries());

/**
 * The user has agreed to lose what they have entered, so what their step leads to asks no more. If a form stays after
 * all, as when the next screen can't be loaded, later steps ask again.
 */
export function giveUp(forms: StandingForm[]): void {
  for (const form of forms) givenUp.add(form);
  setTimeout(() => {
    for (const form of forms) givenUp.delete(form);
  }, stepTime);
}
