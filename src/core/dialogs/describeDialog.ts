import { id } from '../values/ids';

/**
 * Screen readers read out the text of a message together with the title only if it describes the dialog. The user moves
 * through one with controls anyway.
 */
export function describeDialog(dialog: Element, text: Element): void {
  if (text.querySelector('button, input, select, textarea')) return;
  text.id ||= id();
  dialog.setAttribute('aria-describedby', text.id);
}
