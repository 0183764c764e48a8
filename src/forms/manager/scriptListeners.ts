import { isArray } from '#core/values/kinds';
import type { FormManager } from './formManager';

/** The classes and functions that ask the form manager for each field, and search neither the form nor the page for it. */
const patientListeners = new WeakSet<object>();

/** The forms that other code follows. */
const followed = new WeakSet<object>();

/** Marks a listener of the app itself, which lets a long form draw most of its rows after the first picture. */
export function patient<Listener extends object>(listener: Listener): Listener {
  patientListeners.add(listener);
  return listener;
}

export function noteListener(form: FormManager, Listener: object): void {
  if (!patientListeners.has(Listener)) noteScript(form);
}

export const noteScript = (form: FormManager): unknown => followed.add(form);

/** Says whether a server's script may search the form for any field once it hears that the form is drawn. */
export function isFollowedByScript(form: FormManager): boolean {
  const { initialized } = form.listeners;
  const hasHandlers = !form.listenerScope && Object.keys(form.register).length > 0;
  const isHeard = isArray(initialized) && initialized.some(({ fn }) => !patientListeners.has(fn));
  return followed.has(form) || hasHandlers || isHeard;
}
