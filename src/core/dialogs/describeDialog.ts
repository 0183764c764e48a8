import { id } from '../values/ids';

/**
 * Screen readers read out a message together with the title only if it describes the dialog. The user moves through one
 * with controls anyway. Don't call this for a window that may get its form later.
 */
export function describeDialog(dialog: Element, message: Element): void {
  const isText = message.textContent?.trim() !== '';
  if (!isText || message.querySelector('button, input, select, textarea')) return;
  message.id ||= id();
  dialog.setAttribute('aria-describedby', message.id);
}
