import type { Dialog, DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';

/** Returns a text of the framework's bundle, which may hold markup. */
export const textOf = (key: string): string => VRB.getFWBundleValue(key);

/** Shows a dialog that a button without a handler closes. OK and Yes then run the callback. */
export function showDialog(config: DialogConfig, onConfirm?: () => void): Dialog {
  const close = () => dialog.close();
  const confirm = () => {
    close();
    onConfirm?.();
  };
  const handlers =
    config.dialogStyle === 'YES_NO'
      ? { yesHandler: confirm, noHandler: close }
      : { okHandler: confirm, ...(config.dialogStyle === 'OK_CANCEL' && { cancelHandler: close }) };
  const dialog = new vq.Dialog({ ...handlers, ...config });
  dialog.show();
  return dialog;
}

export function showError(message: string, title = textOf('LBL_ERROR')): void {
  showDialog({ dialogType: 'ERROR', title, message });
}

export const confirmation = (message: string): DialogConfig => ({
  dialogType: 'WARNING',
  dialogStyle: 'OK_CANCEL',
  title: textOf('LBL_CONFIRMATION'),
  message,
});
