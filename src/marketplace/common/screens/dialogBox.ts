import { showDialog } from '#core/dialogs/dialog';
import type { DialogConfig } from '#core/needs';
import { isString } from '#core/values/kinds';
import { ownMarkup, ownText } from '../values/ownText';

/**
 * Shows a message. If a next step waits until the user has read it, only OK closes it. The dialog cleans the markup in
 * a server's message. Names and numbers in the app's own messages have to be escaped.
 */
export function showDialogBox(
  dialogType: string,
  title: string,
  message?: string | HTMLElement | null,
  callback?: () => void,
  marks: Pick<DialogConfig, 'modalId' | 'modalClass'> = {},
): void {
  const config = {
    dialogType,
    dialogStyle: 'OK',
    title: ownText(title),
    message: isString(message) ? ownMarkup(message) : (message ?? ''),
    closeInd: !callback,
    ...marks,
  };
  showDialog(config, callback);
}

export const showError = (message: string, callback?: () => void): void =>
  showDialogBox('ERROR', 'Error', message, callback);

Object.assign(globalThis, { showDialogBox, showPopUP: showDialogBox });
