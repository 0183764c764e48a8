import { showDialog } from '#core/dialogs/dialog';
import { showErrorOnce } from '#core/dialogs/errorWindow';
import { frameworkText } from '#core/texts/frameworkText';

/** Shows an error of the server. The close tool and Escape close the message, too. */
export function showRequestError(message: string): void {
  const failure = {
    dialogType: 'ERROR',
    cls: 'portal_pos_btn',
    toolButtons: ['close'],
    title: frameworkText('LBL_ERROR', 'Error'),
    message,
  };
  showErrorOnce(message, () => showDialog(failure));
}
