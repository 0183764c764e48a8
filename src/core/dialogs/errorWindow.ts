import { type Dialog, needs } from '../needs';
import { vq } from '../root';
import { frameworkText } from '../texts/frameworkText';
import { VRB } from '../texts/resourceBundle';
import { showErrorDialog } from './dialog';

declare global {
  interface VqCore {
    showErrorWin: typeof showErrorWin;
  }
}

/**
 * The texts for a failed request, with a connection and without one, and for a form container that
 * has not come. The fixed texts are used until the server's texts have arrived.
 */
const failureTexts = (): [online: string, offline: string, container: string] => [
  VRB.getFWBundleValue('SYSERROR') || 'The system could not answer. Please try again.',
  VRB.getFWBundleValue('ERR_OFFLINE') || 'You are offline. Please check your connection.',
  VRB.getFWBundleValue('ERR_SORRY_MSG_FOR_FAIL'),
];

export const systemErrorText = (): string =>
  failureTexts()[needs.networkState === 'ACTIVE' ? 0 : 1];

let latest: { texts: string[]; dialog: Dialog; open: () => Dialog } | undefined;

/**
 * Without a connection, all widgets of a page fail at once. They share one message, so the user has
 * to close only one. Another message may cover those of failed requests too, if they would add
 * nothing to it.
 */
export function showErrorOnce(text: string, open: () => Dialog, coversFailures = false): void {
  if (latest?.texts.includes(text) && latest.dialog.isOpen?.()) return;
  const failures = failureTexts();
  const isShared = coversFailures || failures.includes(text);
  latest = { texts: isShared ? [text, ...failures] : [text], dialog: open(), open };
}

/**
 * Call this when a window has opened. It would otherwise hide an earlier message until it closes, and that would then seem
 * to be about what the user has done in the window.
 */
export function raiseErrorWin(): void {
  if (!latest?.dialog.isOpen?.()) return;
  latest.dialog.close();
  latest.dialog = latest.open();
}

/** Closes the message of a failed request, because a better one follows. */
export function closeErrorWin(): void {
  const isOfRequest = latest?.texts.some((text) => failureTexts().includes(text));
  if (isOfRequest && latest?.dialog.isOpen?.()) latest.dialog.close();
}

export function showErrorWin(message?: string | null, coversFailures?: boolean): void {
  const text = message || systemErrorText();
  const title = frameworkText('LBL_ERROR', 'Error');
  showErrorOnce(text, () => showErrorDialog(title, text), coversFailures);
}

vq.core.showErrorWin = showErrorWin;
