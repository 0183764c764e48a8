import { vq } from '#core/root';

/** Shows a message. The next step waits until the user has read it. */
export function showDialogBox(
  dialogType: string,
  title: string,
  message: string | HTMLElement,
  callback?: () => void,
): void {
  const dialog = new vq.Dialog({
    dialogType,
    dialogStyle: 'OK',
    title,
    message,
    okHandler() {
      dialog.close();
      callback?.();
    },
  });
  dialog.show();
}

Object.assign(globalThis, { showDialogBox, showPopUP: showDialogBox });
