import type { FormManager } from '../manager/formManager';

type LeftForm = Pick<FormManager, 'hasWrapperEnded' | 'hasWaitingFiles' | 'model'>;

/**
 * Returns whether the user has entered something that was not sent, and that would be lost with the form. What the
 * form has filled in by itself does not count, nor does a text that the user has not left yet.
 */
export function hasUnsentInput(form: LeftForm): boolean {
  const { entries, md } = form.model;
  return !form.hasWrapperEnded && (entries.isLeftIn(md) || form.hasWaitingFiles());
}
