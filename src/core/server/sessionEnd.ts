import { leaving } from '../leaving/leaving';
import { needs } from '../needs';
import { joinAddress } from '../paths/join';
import { tellEnd, tellOtherUser } from './lostAnswer';
import { openChanges } from './openChanges';
import { page } from './page';

/**
 * Opens an address in place of this page after the end of the session, or the back key would lead
 * in circles. Earlier steps on this page stay in the history, and browsers would show them as
 * they were, with the data of the former user.
 */
export function openAfterSession(address: string): void {
  addEventListener('pagehide', ({ persisted }) => {
    if (persisted) document.documentElement.hidden = true;
  });
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) page.reload();
  });
  leaving.toFirstEntry(() => page.replace(address));
}

/** The landing page shows its text with the id that follows the "#". */
export const landingPageAfterEnd = (): string => {
  if (page.isLoggedOut) return 'index.html';
  return `index.html#${openChanges.size ? 'RESULT_UNKNOWN' : 'SESSION_ENDED'}`;
};

/**
 * After the end of the session, the app opens its landing page, and a browser opens the server's own page. That one doesn't
 * know of a change without a result, so the app tells the user first. It also does so if they have entries on the page: the
 * browser's question about them doesn't say that the session has ended, and whoever stays has to sign on again.
 */
function openEndPage(): void {
  if (needs.isHybrid) {
    const address = landingPageAfterEnd();
    leaving.leaveAfterEnd(() => openAfterSession(address));
    return;
  }
  // Several answers may report the end. Whoever has stayed is asked again only after a further press.
  if (page.isCutOff && page.isGoingOn && !page.isStillUsed()) return;
  page.isCutOff = !page.isTakenOver;
  const address = joinAddress(needs.workspace.getContextRoot(), 'SESSION_EXPIRE.jsp');
  const leave = () => openAfterSession(address);
  const hasEntries = !page.isTakenOver && leaving.lossNotice() !== '';
  if (page.isLoggedOut || (openChanges.size === 0 && !hasEntries)) {
    leave();
    return;
  }
  // Other answers that report the end must not take the page away from the message.
  page.goOn();
  tellEnd(openChanges.size, leave);
}

/** Leaves the page after the end of the session. If that came with another user, the app says so first. */
export function leaveSession(): void {
  if (page.isTakenOver) tellOtherUser(openEndPage);
  else openEndPage();
}
