/*
 * Puts the functions that guard the user's entries on the shared `leaving` object. Importing it is
 * enough, as the assignment and the imports made for their effects run at load.
 */
import { type Leaving, leaving } from '#core/leaving/leaving';
import { isAsking } from '#forms/containers/cancelQuestion';
import '../document/session/keepWhileTyping';
import './addressSteps';
import { beginRequest } from './beginRequest';
import { leaveAfterEnd, lossNotice, renew } from './leavePage';
import { holdsEntries, isHeldBack } from './leavePart';
import { withinStep } from './origin';

/** Only the removal of the question from the page tells of all the ways in which it closes. */
const untilAnswered = () =>
  new Promise<void>((resolve) => {
    // Runs on every change of the page's elements, and does nothing while the question is open.
    const follow = () => {
      if (isAsking()) return;
      removals.disconnect();
      resolve();
    };
    const removals = new MutationObserver(follow);
    removals.observe(document, { childList: true, subtree: true });
    // Without this first call, the promise would stay pending if no question is open and the page
    // doesn't change.
    follow();
  });

const answers: Omit<Leaving, 'toFirstEntry'> = {
  isHeldBack,
  holdsEntries,
  lossNotice,
  renew,
  leaveAfterEnd,
  untilAnswered,
  beginRequest,
  withinStep,
};

Object.assign(leaving, answers);
