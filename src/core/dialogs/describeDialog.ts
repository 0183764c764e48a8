import { id } from '../values/ids';

/** Screen readers read out the text of a message together with the title only if it describes the dialog. */
export function describeDialog(dialog: Element, text: Element): void {
  text.id ||= id();
  dialog.setAttribute('aria-describedby', text.id);
}
