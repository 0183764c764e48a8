import { showDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { forgetSession } from '#device/login/logout';
import { requestKeepAlive, requestLogout, sendLastLogout } from '#kit/session/requests';
import { sessionManager } from '#kit/session/sessionTimer';
import { systemPreferences } from '#metadata/preferences/preferences';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';
import { deleteCookies } from './stateCookies';

function showResult(isOver: boolean): void {
  const outcome = isOver ? 'SUCCESS' : 'FAILURE';
  const config = {
    dialogType: isOver ? 'USERDEFINED' : 'ERROR',
    dialogStyle: 'OK',
    closeInd: !isOver,
    title: VRB.getFWBundleValue(`LBL_EXIT_${outcome}`),
    message: VRB.getFWBundleValue(`LOGOUT_${outcome}_MESSAGE`),
  };
  showDialog(config, () => {
    if (!isOver) return;
    forgetSession();
    page.open('index.html');
  });
}

/** Ends the session without a question. */
export function logoutSuccess(): void {
  sessionManager.setLoggingOut(true);
  deleteCookies();
  setLogoutPiggybackFlag(false);
  requestLogout((isOver) => {
    sessionManager.setLoggingOut(isOver);
    showResult(isOver);
  });
}

/** Asks first. */
export function logoutUser(): void {
  const question = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: VRB.getFWBundleValue('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('MSG_SIGNOF_CONF'),
  };
  showDialog(question, logoutSuccess);
}

/** A session that cannot be kept alive ends. */
export function sendActiveToken(): void {
  requestKeepAlive(() => {
    LOGGER.error(frameworkText('SYSERROR'));
    sessionManager.timeoutHandler.cancel();
    logoutSuccess();
  });
}

/** Some installations end the session when the user closes the page. */
window.addEventListener('pagehide', () => {
  if (page.isGoingOn || systemPreferences.getInvalidateSessionOnBrowserClose() !== 'Y') return;
  deleteCookies();
  sendLastLogout();
});

Object.assign(vq, { logoutSuccess, logoutUser, sendActiveToken });
