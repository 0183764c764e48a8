import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';

/**
 * Asks the user whether to discard the entered values. When `onConfirm` runs, the dialog has
 * closed.
 */
export function askToCancel(onConfirm: () => void): void {
  const dialog = new vq.Dialog({
    dialogType: 'WARNING',
    title: VRB.getFWBundleValue('LBL_CONFIRMATION'),
    message: VRB.getFWBundleValue('LBL_CANCEL_CONFIRM'),
    cancelHandler: () => dialog.close(),
    okHandler() {
      dialog.close();
      onConfirm();
    },
  });
  dialog.show();
}
