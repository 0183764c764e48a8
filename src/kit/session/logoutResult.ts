import { showDialog } from '#core/dialogs/dialog';
import { openAfterSession } from '#core/server/sessionEnd';
import { frameworkText } from '#core/texts/frameworkText';
import type { Ending } from './requests';

/**
 * A browser closes only pages that a script has opened. The server's page for logging out would end the session of
 * whoever has signed on since, so the landing page opens.
 */
export function closePage(): void {
  window.close();
  if (!window.closed) openAfterSession('index.html');
}

/** Tells the user that the session has ended. */
export function showGoodbye(ending: Ending, leave = closePage): void {
  const isOrderly = ending === 'success';
  const goodbye = {
    dialogType: 'MESSAGE',
    ...(isOrderly && { id: 'SUCCESS_LOGGEDOUT_WINDOW_ID' }),
    cls: isOrderly ? 'portal_pos_btn' : 'portal_neg_btn',
    closeIconRequired: false,
    title: frameworkText('LBL_EXIT_SUCCESS'),
    message: frameworkText('LOGOUT_SUCCESS_MESSAGE'),
    // Nothing behind the message works any more, so it stays until the page has closed.
    okHandler: leave,
    closeHandler: leave,
  };
  showDialog(goodbye);
}

/** Tells the user that they are still signed on and can go on working. */
export function showLogoutFailure(): void {
  const failure = {
    dialogType: 'ERROR',
    cls: 'portal_neg_btn',
    closeIconRequired: false,
    title: frameworkText('LBL_EXIT_FAILURE'),
    message: frameworkText('LOGOUT_FAILURE_MESSAGE'),
  };
  showDialog(failure);
}
