import type { Owner } from '#core/components/lifetime';
import type { FormManager } from '../manager/formManager';
import { hasUnsentInput } from './unsentInput';

/** A form, or a table in which the user enters something just as well. */
export type StandingForm = Owner & { getFormView(): unknown };

/** Each form on the screen, with a function that tells whether the user would lose anything with it. */
const standing = new Map<StandingForm, () => boolean>();

/** From now on, the user is asked before a step of their own closes this table together with its screen. */
export function standWithInput(form: StandingForm, hasInput: () => boolean): void {
  if (form.hasEnded) return;
  standing.set(form, hasInput);
  form.own(() => standing.delete(form));
}

/** The same for a form. */
export const standOnScreen = (form: FormManager): void =>
  standWithInput(form, () => hasUnsentInput(form));

export const standingForms = (): StandingForm[] => [...standing.keys()];

export const unsentForms = (): StandingForm[] =>
  [...standing].filter(([, hasInput]) => hasInput()).map(([form]) => form);

let bookings = 0;

/** While something is booked from a form, the back key does not leave the screen. The user could book it again. */
export async function stayWhile(booking: Promise<unknown>): Promise<void> {
  bookings++;
  try {
    await booking;
  } finally {
    bookings--;
  }
}

export const isBooking = (): boolean => bookings > 0;

/** The user has agreed to lose what they have entered, so the next steps ask no more. */
export function giveUp(forms: StandingForm[]): void {
  for (const form of forms) standing.delete(form);
}
