import { showDialog } from '../dialogs/dialog';
import { closeErrorWin, showErrorOnce } from '../dialogs/errorWindow';
import { leaving } from '../leaving/leaving';
import { frameworkText } from '../texts/frameworkText';
import { isReplaced } from './builtScripts';

export const newVersionText = () =>
  frameworkText('MSG_NEW_VERSION', 'There is a new version of the app. Load it now?');

/**
 * A page that is open while the server gets a new version may lack files from then on. Another attempt doesn't help the
 * user, but a new start does. In place of the message about the failure, they read that.
 */
export async function offerNewVersion(): Promise<void> {
  if (!(await isReplaced())) return;
  closeErrorWin();
  const text = newVersionText();
  const title = frameworkText('LBL_NEW_VERSION', 'New version');
  const question = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title, message: text };
  showErrorOnce(text, () => showDialog(question, () => leaving.renew()), true);
}
