import { showDialog } from '#core/dialogs/dialog';
import type { DialogConfig } from '#core/needs';

/** Shows a message. If a next step waits until the user has read it, only OK closes it. */
export function showDialogBox(
  dialogType: string,
  title: string,
  message: string | HTMLElement,
  callback?: () => void,
  marks: Pick<DialogConfig, 'modalId' | 'modalClass'> = {},
): void {
  const config = { dialogType, dialogStyle: 'OK', title, message, closeInd: !callback, ...marks };
  showDialog(config, callback);
}

/** Shows an error. A text of the server has to be escaped first, as `showFailure` does. */
export const showError = (message: string, callback?: () => void): void =>
  showDialogBox('ERROR', 'Error', message, callback);

Object.assign(globalThis, { showDialogBox, showPopUP: showDialogBox });
