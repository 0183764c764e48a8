import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';

/** Shows a message. A next step waits until the user has read it, so then only OK closes it. */
export function showDialogBox(
  dialogType: string,
  title: string,
  message: string | HTMLElement,
  callback?: () => void,
  marks: Pick<DialogConfig, 'modalId' | 'modalClass'> = {},
): void {
  const dialog = new vq.Dialog({
    dialogType,
    dialogStyle: 'OK',
    title,
    message,
    closeInd: !callback,
    ...marks,
    okHandler() {
      dialog.close();
      callback?.();
    },
  });
  dialog.show();
}

Object.assign(globalThis, { showDialogBox, showPopUP: showDialogBox });
