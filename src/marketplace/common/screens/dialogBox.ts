import { showDialog } from '#core/dialogs/dialog';
import type { DialogConfig } from '#core/needs';

/** Shows a message. A next step waits until the user has read it, so then only OK closes it. */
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

/** Tells the user what is wrong. What the server says is escaped first, as `showFailure` does. */
export const showError = (message: string, callback?: () => void): void =>
  showDialogBox('ERROR', 'Error', message, callback);

Object.assign(globalThis, { showDialogBox, showPopUP: showDialogBox });
