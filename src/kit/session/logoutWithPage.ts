import { page } from '#core/server/page';
import { systemPreferences } from '#metadata/preferences/preferences';
import { sendLastLogout } from './requests';

/** Some installations end the session when the user closes the page. */
export function logOutWithPage(deleteState: () => void): void {
  addEventListener('pagehide', () => {
    if (page.isGoingOn || systemPreferences.getInvalidateSessionOnBrowserClose() !== 'Y') return;
    deleteState();
    sendLastLogout();
  });
}
