import type { FormManager } from '../manager/formManager';
import { hasUnsentInput } from './unsentInput';

const standing = new Set<FormManager>();

/** From now on, the user is asked before a step of their own closes this form together with its screen. */
export function standOnScreen(form: FormManager): void {
  if (form.hasEnded) return;
  standing.add(form);
  form.own(() => standing.delete(form));
}

export const standingForms = (): FormManager[] => [...standing];

export const unsentForms = (): FormManager[] => standingForms().filter(hasUnsentInput);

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
export function giveUp(forms: FormManager[]): void {
  for (const form of forms) standing.delete(form);
}
