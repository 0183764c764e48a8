import { showDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { openAfterSession } from '#core/server/sessionEnd';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { askToLogOut } from '#device/login/logout';
import { logOutWithPage } from '#kit/document/session/logoutWithPage';
import { deleteCookies } from '#kit/document/session/stateCookies';
import { requestKeepAlive, requestLogout } from '#kit/session/requests';
import { sessionManager } from '#kit/session/sessionTimer';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';

function showResult(isOver: boolean): void {
  const outcome = isOver ? 'SUCCESS' : 'FAILURE';
  const config = {
    dialogType: isOver ? 'USERDEFINED' : 'ERROR',
    dialogStyle: 'OK',
    closeInd: !isOver,
    title: frameworkText(`LBL_EXIT_${outcome}`),
    message: VRB.getFWBundleValue(`LOGOUT_${outcome}_MESSAGE`),
  };
  showDialog(config, () => {
    if (isOver) openAfterSession('index.html');
  });
}

/** Ends the session without a question. */
export function logoutSuccess(): void {
  sessionManager.setLoggingOut(true);
  deleteCookies();
  setLogoutPiggybackFlag(false);
  requestLogout((ending) => {
    const isOver = Boolean(ending);
    sessionManager.setLoggingOut(isOver);
    showResult(isOver);
  });
}

/** Asks the user before the session ends. */
export const logoutUser = (): void => askToLogOut(logoutSuccess);

/**
 * If the server doesn't keep the session alive, it ends. A lost connection says nothing about the session: a phone that
 * wakes up often has none yet, and the user has just asked to stay.
 */
export function sendActiveToken(): void {
  requestKeepAlive(({ status }) => {
    LOGGER.error(frameworkText('SYSERROR'));
    if (status) logoutSuccess();
  });
}

logOutWithPage(deleteCookies);

Object.assign(vq, { deleteCookies, logoutSuccess, logoutUser, sendActiveToken });
