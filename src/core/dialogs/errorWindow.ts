import type { Dialog } from '../needs';
import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';
import { showErrorDialog } from './dialog';

declare global {
  interface VqCore {
    showErrorWin: typeof showErrorWin;
  }
}

// The fixed texts are used until the server's texts have arrived.

export const systemErrorText = (): string =>
  VRB.getFWBundleValue('SYSERROR') || 'The system could not answer. Please try again.';

export const lostAnswerText = (): string =>
  VRB.getFWBundleValue('ERR_NO_ANSWER') ||
  'No answer has arrived, but this may have gone through. Please check before you try again.';

let latest: { text: string; dialog: Dialog } | undefined;

/** A message about a lost answer also explains why the lists that reload after it fail. */
const isTold = (text: string): boolean =>
  latest?.text === text || (latest?.text === lostAnswerText() && text === systemErrorText());

/**
 * Without a connection, all widgets of a page fail at once. They share one message, so the user has
 * to close only one.
 */
export function showErrorOnce(text: string, open: () => Dialog): void {
  if (isTold(text) && latest?.dialog.isOpen?.()) return;
  latest = { text, dialog: open() };
}

export function showErrorWin(message?: string | null): void {
  const text = message || systemErrorText();
  const title = VRB.getFWBundleValue('LBL_ERROR') || 'Error';
  showErrorOnce(text, () => showErrorDialog(title, text));
}

vq.core.showErrorWin = showErrorWin;
