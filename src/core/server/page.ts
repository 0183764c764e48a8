import { needs } from '../needs';
import { joinAddress } from '../paths/join';

/** All ways in which the server call leaves the page. Tests replace them. */
export const page = {
  /**
   * True while the app itself changes the page, so that this does not count as the user leaving.
   */
  isGoingOn: false,
  open(address: string): void {
    page.isGoingOn = !address.startsWith('#');
    location.assign(address);
  },
  /** Opens an address in place of this page, so that the back key does not return here. */
  replace(address: string): void {
    page.isGoingOn = true;
    location.replace(address);
  },
  reload(): void {
    page.isGoingOn = true;
    location.reload();
  },
};

/**
 * After the end of the session, the app opens its landing page, and a browser opens the server's
 * own page.
 */
export function leaveSession(): void {
  page.open(
    needs.isHybrid
      ? 'index.html'
      : joinAddress(needs.workspace.getContextRoot(), 'SESSION_EXPIRE.jsp'),
  );
}
