import { watchForPress } from '../events/presses';

/** All ways in which the app leaves the page. Tests replace them. */
export const page = {
  /**
   * True while the app itself changes the page, so that this does not count as the user leaving.
   */
  isGoingOn: false,
  /**
   * Returns whether the user has gone on with this page since the app began to change it. That has then led to no other page
   * so far, as when the browser saves a file in place of it. No browser tells of that.
   */
  isStillUsed: watchForPress(),
  /** Notes that the app itself changes the page now. */
  goOn(): void {
    page.isGoingOn = true;
    page.isStillUsed = watchForPress();
  },
  /**
   * Call this when the browser is about to leave the page. If the user has gone on with it since the app's latest step, this
   * one is theirs. A slow page that is on its way raises no such event again.
   */
  noteLeaving(): void {
    if (page.isStillUsed()) page.isGoingOn = false;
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
  open(address: string): void {
    if (address.startsWith('#')) page.isGoingOn = false;
    else page.goOn();
    location.assign(address);
  },
  /** Opens an address in place of this page, so that the back key does not return here. */
  replace(address: string): void {
    page.goOn();
    location.replace(address);
  },
  reload(): void {
    page.goOn();
    location.reload();
  },
};
