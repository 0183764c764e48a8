import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';
import { showErrorDialog } from './dialog';

declare global {
  interface VqCore {
    showErrorWin: typeof showErrorWin;
  }
}

// The fixed texts serve before the server's texts have arrived.

export const systemErrorText = (): string =>
  VRB.getFWBundleValue('SYSERROR') || 'The system could not answer. Please try again.';

export function showErrorWin(message?: string | null): void {
  showErrorDialog(VRB.getFWBundleValue('LBL_ERROR') || 'Error', message || systemErrorText());
}

vq.core.showErrorWin = showErrorWin;
