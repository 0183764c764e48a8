import { systemErrorText } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { askToLogOut } from '#device/login/logout';
import { closePage, showGoodbye, showLogoutFailure } from '#kit/session/logoutResult';
import { requestKeepAlive, requestLogout } from '#kit/session/requests';
import { sessionManager } from '#kit/session/sessionTimer';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';
import { startTimer } from './idleTime';
import { showRequestError } from './requestError';
import { deleteCookies } from './screenState';

declare global {
  interface VqRoot {
    closeAllWin: typeof closeAllWin;
    doLogoutViaAjax: typeof doLogoutViaAjax;
  }
  /** True when the session has ended, so that the page has to reload. */
  var appRefresh: boolean | undefined;
}

function closeAllWin(): void {
  for (const opened of vq.openWindows.splice(0)) opened.close();
}

/** Notes whether a logout is running. During that time idle users aren't warned, and no alerts are requested. */
function noteLogout(isUnderWay: boolean): void {
  setLogoutPiggybackFlag(!isUnderWay);
  sessionManager.setLoggingOut(isUnderWay);
}

function leave(): void {
  closeAllWin();
  closePage();
}

/** Ends the session without asking. */
export function logoutSuccess(): void {
  // biome-ignore lint/suspicious/noDocumentCookie: the other way needs a secure connection
  document.cookie = 'DESKTOP_MODE=; expires=Thu, 01 Jan 1970 00:00:00 UTC';
  deleteCookies();
  noteLogout(true);
  requestLogout((ending) => {
    if (ending) {
      if (ending === 'success') globalThis.appRefresh = true;
      showGoodbye(ending, leave);
      return;
    }
    // The logout has failed, so the user goes on working.
    noteLogout(false);
    startTimer();
    showLogoutFailure();
  });
}

/** Ends the session without a message, and closes the page whatever the answer is. */
export function doLogoutViaAjax(): void {
  deleteCookies();
  noteLogout(true);
  requestLogout(closePage);
}

/** Tells the server that the user is still active. */
function sendActiveToken(): void {
  requestKeepAlive(() => showRequestError(systemErrorText()));
}

Object.assign(vq, {
  closeAllWin,
  doLogoutViaAjax,
  logoutSuccess,
  logoutUser: () => askToLogOut(logoutSuccess),
  sendActiveToken,
});
