import { watchForPress } from '../events/presses';
import { needs } from '../needs';
import { joinAddress } from '../paths/join';
import { tellEnd, tellOtherUser } from './lostAnswer';

/**
 * Returns whether the user has gone on with this page since the app began to change it. That has then led to no other page
 * so far, as when the browser saves a file in place of it. No browser tells of that.
 */
let isStillUsed = watchForPress();

interface Change {
  /** The answer came while the app was leaving the page, which shows no result any more. */
  isUnseen?: boolean;
}

/** All ways in which the server call leaves the page. Tests replace them. */
export const page = {
  /**
   * True while the app itself changes the page, so that this does not count as the user leaving.
   */
  isGoingOn: false,
  /** Notes that the app itself changes the page now. */
  goOn(): void {
    page.isGoingOn = true;
    isStillUsed = watchForPress();
  },
  /**
   * Call this when the browser is about to leave the page. If the user has gone on with it since the app's latest step, this
   * one is theirs. A slow page that is on its way raises no such event again.
   */
  noteLeaving(): void {
    if (isStillUsed()) page.isGoingOn = false;
  },
  /** True once the user has logged out. A later answer may still report the end of the session. */
  isLoggedOut: false,
  /** True once another user has signed on in this browser. This page must not act in that user's name. */
  isTakenOver: false,
  /**
   * True once a browser has left the page because its session has ended. Whoever stays can sign on again in another window,
   * and go on with their entries, unless somebody else has signed on.
   */
  isCutOff: false,
  /** The changes whose results the user doesn't know yet. */
  openChanges: new Set<Change>(),
  open(address: string): void {
    if (address.startsWith('#')) page.isGoingOn = false;
    else page.goOn();
    location.assign(address);
  },
  /**
   * Opens an address in place of this page after the end of the session, or the back key would lead
   * in circles. Earlier steps on this page stay in the history, and browsers would show them as
   * they were, with the data of the former user.
   */
  openAfterSession(address: string): void {
    addEventListener('pagehide', ({ persisted }) => {
      if (persisted) document.documentElement.hidden = true;
    });
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted) page.reload();
    });
    page.leaveEntries(() => page.replace(address));
  },
  /** Goes back to the first entry of this page, and runs the callback there. The code that adds entries replaces this. */
  leaveEntries: (next: () => void): void => next(),
  /** Opens an address in place of this page, so that the back key does not return here. */
  replace(address: string): void {
    page.goOn();
    location.replace(address);
  },
  reload(): void {
    page.goOn();
    location.reload();
  },
  /** Runs a step that leads the user to another screen. The code of forms replaces this, since it asks before entries are lost. */
  leaveScreen: (step: () => void): void => step(),
  /** Loads the page anew for the user. The code of forms replaces this, since it asks before entries are lost. */
  renew: (): void => page.reload(),
  /**
   * Call this when the user has agreed to lose their entries. The returned function loads the page anew, and asks once more
   * only about what they have filled in elsewhere since. The code of forms replaces this.
   */
  agreeToRenew: (): (() => void) => page.renew,
  /**
   * Returns what to tell the user before they lose their entries with the page, or an empty text if they lose nothing. The
   * code of forms replaces this.
   */
  lossNotice: (): string => '',
  /**
   * Runs the step that leads the app back to its landing page after the end of the session. The code of forms replaces this,
   * since it asks before entries are lost.
   */
  leaveAfterEnd: (step: () => void): void => step(),
};

/** Notes a change that is about to be sent. Call the returned function once the user can see its result. */
export function beginChange(): () => void {
  const { openChanges } = page;
  const watch = isStillUsed;
  const hasStayed = page.isGoingOn && watch();
  for (const earlier of openChanges) {
    // The user was told that this may have been made, and has repeated it now or gone on to something else.
    if (hasStayed && earlier.isUnseen) openChanges.delete(earlier);
  }
  const change: Change = {};
  openChanges.add(change);
  return () => {
    // The app may be leaving once more, as when nobody has signed on again yet.
    const isSeen = !page.isGoingOn || (hasStayed && isStillUsed === watch);
    if (isSeen) openChanges.delete(change);
    else change.isUnseen = true;
  };
}

/** The landing page shows its text with the id that follows the "#". */
export const landingPageAfterEnd = (): string => {
  if (page.isLoggedOut) return 'index.html';
  return `index.html#${page.openChanges.size ? 'RESULT_UNKNOWN' : 'SESSION_ENDED'}`;
};

/**
 * After the end of the session, the app opens its landing page, and a browser opens the server's own page. That one doesn't
 * know of a change without a result, so the app tells the user first. It also does so if they have entries on the page: the
 * browser's question about them doesn't say that the session has ended, and whoever stays has to sign on again.
 */
function openEndPage(): void {
  if (needs.isHybrid) {
    const address = landingPageAfterEnd();
    page.leaveAfterEnd(() => page.openAfterSession(address));
    return;
  }
  // Several answers may report the end. Whoever has stayed is asked again only after a further press.
  if (page.isCutOff && page.isGoingOn && !isStillUsed()) return;
  page.isCutOff = !page.isTakenOver;
  const address = joinAddress(needs.workspace.getContextRoot(), 'SESSION_EXPIRE.jsp');
  const leave = () => page.openAfterSession(address);
  const hasEntries = !page.isTakenOver && page.lossNotice() !== '';
  if (page.isLoggedOut || (page.openChanges.size === 0 && !hasEntries)) {
    leave();
    return;
  }
  // Other answers that report the end must not take the page away from the message.
  page.goOn();
  tellEnd(page.openChanges.size, leave);
}

/** Leaves the page after the end of the session. If that came with another user, the app says so first. */
export function leaveSession(): void {
  if (page.isTakenOver) tellOtherUser(openEndPage);
  else openEndPage();
}
