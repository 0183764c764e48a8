import { page } from '#core/server/page';
import { forgetScreens, forgetUser, isLatestSignOn } from '../signOn/signOnAnswer';
import { dropDeepLink } from '../startUp/deepLink';
import { dropPendingAction } from '../startUp/pendingPushAction';

/**
 * Deletes the link or the notification's action that waits because the user has stayed in a form. After the logout, it
 * would open or run for the next user. What arrives later waits for whoever signs on.
 */
export function forgetWaitingSteps(): void {
  dropDeepLink();
  dropPendingAction();
}

/** Deletes what a user would leave on the phone after logging out. */
export function forgetSession(): void {
  page.isLoggedOut = true;
  // biome-ignore lint/suspicious/noDocumentCookie: the phones' web views have no other way
  document.cookie = 'JSESSIONID=;expires=Thu, 01 Jan 1970 00:00:01 GMT;';
  forgetWaitingSteps();
  forgetData();
}

function forgetData(): void {
  localStorage.removeItem('stateData');
  forgetUser();
}

/**
 * Deletes the user's data after a session that had ended before the logout. If somebody has signed on since, the cookie
 * and the shared data are theirs.
 */
export function forgetEndedSession(): void {
  page.isLoggedOut = true;
  if (isLatestSignOn()) forgetData();
  else forgetScreens();
}
