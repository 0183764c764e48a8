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

let latest: { texts: (string | undefined)[]; dialog: Dialog } | undefined;

/**
 * Without a connection, all widgets of a page fail at once. They share one message, so the user has
 * to close only one. A message may also cover a second text, which then adds nothing to it.
 */
export function showErrorOnce(text: string, open: () => Dialog, covered?: string): void {
  if (latest?.texts.includes(text) && latest.dialog.isOpen?.()) return;
  latest = { texts: [text, covered], dialog: open() };
}

export function showErrorWin(message?: string | null, covered?: string): void {
  const text = message || systemErrorText();
  const title = VRB.getFWBundleValue('LBL_ERROR') || 'Error';
  showErrorOnce(text, () => showErrorDialog(title, text), covered);
}

vq.core.showErrorWin = showErrorWin;
