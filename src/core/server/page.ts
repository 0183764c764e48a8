import { needs } from '../needs';
import { joinAddress } from '../paths/join';

/** The ways in which the server call leaves the page. Tests replace them. */
export const page = {
  /** The app itself is changing its page, so this one does not close for the user. */
  isGoingOn: false,
  open(address: string): void {
    page.isGoingOn = !address.startsWith('#');
    location.assign(address);
  },
  /** Opens an address in place of this page, so that no step back leads here. */
  replace(address: string): void {
    page.isGoingOn = true;
    location.replace(address);
  },
  reload(): void {
    page.isGoingOn = true;
    location.reload();
  },
};

/** The session has ended: the app goes back to its landing page, a browser to the server's own page. */
export function leaveSession(): void {
  page.open(
    needs.isHybrid
      ? 'index.html'
      : joinAddress(needs.workspace.getContextRoot(), 'SESSION_EXPIRE.jsp'),
  );
}
