import { showDialog } from '#core/dialogs/dialog';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import { sendLastLogout } from './requests';

/** Asks the user before the session ends. */
export function askToLogOut(logOut: () => void): void {
  const question = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: VRB.getFWBundleValue('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('MSG_SIGNOF_CONF'),
  };
  showDialog(question, logOut);
}

/** Some installations end the session when the user closes the page. */
export function logOutWithPage(deleteState: () => void): void {
  addEventListener('pagehide', () => {
    if (page.isGoingOn || systemPreferences.getInvalidateSessionOnBrowserClose() !== 'Y') return;
    deleteState();
    sendLastLogout();
  });
}
