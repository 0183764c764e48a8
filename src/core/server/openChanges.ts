import { page } from './page';

interface Change {
  /** The answer came while the app was leaving the page, which shows no result any more. */
  isUnseen?: boolean;
}

/** The changes whose results the user doesn't know yet. */
export const openChanges = new Set<Change>();

/** Notes a change that is about to be sent. Call the returned function once the user can see its result. */
export function beginChange(): () => void {
  const watch = page.isStillUsed;
  const hasStayed = page.isGoingOn && watch();
  for (const earlier of openChanges) {
    // The user was told that this may have been made, and has repeated it now or gone on to something else.
    if (hasStayed && earlier.isUnseen) openChanges.delete(earlier);
  }
  const change: Change = {};
  openChanges.add(change);
  return () => {
    // The app may be leaving once more, as when nobody has signed on again yet.
    const isSeen = !page.isGoingOn || (hasStayed && page.isStillUsed === watch);
    if (isSeen) openChanges.delete(change);
    else change.isUnseen = true;
  };
}
