/*
 * Logs the user out, and offers this to scripts on `vq`, with a question first or without.
 */
import { vq } from '#core/root';
import { askToLogOut } from '#device/login/logout';
import { logOutWithPage } from '#kit/document/session/logoutWithPage';
import { deleteCookies } from '#kit/document/session/stateCookies';
import { showGoodbye, showLogoutFailure } from '#kit/session/logoutResult';
import { requestLogout } from '#kit/session/requests';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';

/** Ends the session without asking. */
function logoutSuccess(): void {
  deleteCookies();
  // The flag is off while the request runs and stays off after a success. Without an ending the
  // user goes on working, so it returns.
  setLogoutPiggybackFlag(false);
  requestLogout((ending) => {
    if (ending) return showGoodbye(ending);
    setLogoutPiggybackFlag(true);
    showLogoutFailure();
  });
}

logOutWithPage(deleteCookies);

Object.assign(vq, {
  deleteCookies,
  logoutSuccess,
  logoutUser: () => askToLogOut(logoutSuccess),
});
