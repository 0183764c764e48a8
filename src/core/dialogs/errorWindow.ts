import './dialog';
import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';

declare global {
  interface VqCore {
    showErrorWin: typeof showErrorWin;
  }
}

/** The fixed texts serve before the server's texts have arrived. */
export function showErrorWin(message?: string | null): void {
  const dialog = new vq.Dialog({
    dialogType: 'ERROR',
    title: VRB.getFWBundleValue('LBL_ERROR') || 'Error',
    message:
      message ||
      VRB.getFWBundleValue('SYSERROR') ||
      'The system could not answer. Please try again.',
    okHandler: () => dialog.close(),
  });
  dialog.show();
}

vq.core.showErrorWin = showErrorWin;
