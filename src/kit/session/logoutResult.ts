import { showDialog } from '#core/dialogs/dialog';
import { joinAddress } from '#core/paths/join';
import { page } from '#core/server/page';
import { frameworkText } from '#core/texts/frameworkText';
import { forgetSession } from '#device/login/logout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Ending } from './requests';

/** Browsers only close pages that a script has opened. */
export function closePage(): void {
  window.close();
  if (!window.closed) page.open(joinAddress(workspaceMetadata.getContextRoot(), 'logout.jsp'));
}

/** Says that the session is over. */
export function showGoodbye(ending: Ending, leave = closePage): void {
  const isOrderly = ending === 'success';
  forgetSession();
  const goodbye = {
    dialogType: 'MESSAGE',
    ...(isOrderly && { id: 'SUCCESS_LOGGEDOUT_WINDOW_ID' }),
    cls: isOrderly ? 'portal_pos_btn' : 'portal_neg_btn',
    closeIconRequired: false,
    title: frameworkText('LBL_EXIT_SUCCESS'),
    message: frameworkText('LOGOUT_SUCCESS_MESSAGE'),
    // The message stays until the page has gone: nothing behind it works any more.
    okHandler: leave,
    closeHandler: leave,
  };
  showDialog(goodbye);
}

/** Says that the user is still signed on, and can go on working. */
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
