import { showDialog } from '#core/dialogs/dialog';
import { systemErrorText } from '#core/dialogs/errorWindow';
import { joinAddress } from '#core/paths/join';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { frameworkText } from '#core/texts/frameworkText';
import { forgetSession } from '#device/login/logout';
import { askToLogOut } from '#kit/session/leaving';
import { type Ending, requestKeepAlive, requestLogout } from '#kit/session/requests';
import { sessionManager } from '#kit/session/sessionTimer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';
import { startTimer } from './idleTime';
import { showRequestError } from './requestError';
import { deleteCookies } from './screenState';

declare global {
  interface VqRoot {
    closeAllWin: typeof closeAllWin;
    doLogoutViaAjax: typeof doLogoutViaAjax;
  }
  /** Says that the session has ended, so that the page has to load again. */
  var appRefresh: boolean | undefined;
}

function closeAllWin(): void {
  for (const opened of vq.openWindows.splice(0)) opened.close();
}

/** Browsers only close pages that a script has opened. */
function closePage(): void {
  window.close();
  if (!window.closed) page.open(joinAddress(workspaceMetadata.getContextRoot(), 'logout.jsp'));
}

/** While a logout runs no user is asked to stay, and no request carries another one along. */
function noteLogout(isUnderWay: boolean): void {
  setLogoutPiggybackFlag(!isUnderWay);
  sessionManager.setLoggingOut(isUnderWay);
}

function showGoodbye(ending: Ending): void {
  const isOrderly = ending === 'success';
  if (isOrderly) globalThis.appRefresh = true;
  forgetSession();
  const leave = () => {
    closeAllWin();
    closePage();
  };
  const goodbye = {
    dialogType: 'MESSAGE',
    ...(isOrderly && { id: 'SUCCESS_LOGGEDOUT_WINDOW_ID' }),
    cls: isOrderly ? 'portal_pos_btn' : 'portal_neg_btn',
    title: frameworkText('LBL_EXIT_SUCCESS'),
    message: frameworkText('LOGOUT_SUCCESS_MESSAGE'),
    // The message stays until the page has gone: nothing behind it works any more.
    okHandler: leave,
    closeHandler: leave,
  };
  showDialog(goodbye);
}

function showFailure(): void {
  const failure = {
    dialogType: 'ERROR',
    cls: 'portal_neg_btn',
    title: frameworkText('LBL_EXIT_FAILURE'),
    message: frameworkText('LOGOUT_FAILURE_MESSAGE'),
  };
  showDialog(failure);
}

/** Ends the session without a question. */
export function logoutSuccess(): void {
  // biome-ignore lint/suspicious/noDocumentCookie: the other way needs a secure connection
  document.cookie = 'DESKTOP_MODE=; expires=Thu, 01 Jan 1970 00:00:00 UTC';
  deleteCookies();
  noteLogout(true);
  requestLogout((ending) => {
    if (ending) return showGoodbye(ending);
    // The user goes on working.
    noteLogout(false);
    startTimer();
    showFailure();
  });
}

/** Ends the session without a word, and closes the page whatever the answer is. */
export function doLogoutViaAjax(): void {
  deleteCookies();
  noteLogout(true);
  requestLogout((ending) => {
    if (ending) forgetSession();
    closePage();
  });
}

/** Tells the server that the user is still there. */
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
