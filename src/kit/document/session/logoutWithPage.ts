import { page } from '#core/server/page';
import { appDetailsLoaded } from '#device/startUp/detailsRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { sendLastLogout } from '../../session/requests';
import { markAway, markClosed, markOpen } from './openWindows';

const isWanted = (): boolean => systemPreferences.getInvalidateSessionOnBrowserClose() === 'Y';

/** Some installations end the session when the user closes the last window of the app. */
export function logOutWithPage(deleteState: () => void): void {
  const open = () => {
    if (isWanted()) markOpen();
  };
  // The server's settings have come by then.
  void appDetailsLoaded().then(open);
  // The browser may show this page again as it was.
  addEventListener('pageshow', open);
  addEventListener('pagehide', () => {
    if (!isWanted()) return;
    if (page.isGoingOn) {
      markAway();
      return;
    }
    if (!markClosed()) return;
    deleteState();
    sendLastLogout();
  });
}
