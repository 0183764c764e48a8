import { finishTyping } from '#core/events/finishTyping';
import type { Leaving } from '#core/leaving/leaving';
import { holdForAnswer, isBeingSent } from '#core/leaving/sentParts';
import { endText } from '#core/server/lostAnswer';
import { openChanges } from '#core/server/openChanges';
import { page } from '#core/server/page';
import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { askToCancel } from '#forms/containers/cancelQuestion';
import { losesWithPage } from '#forms/submission/standingForms';
import { isLeavingForUser } from '../document/history/historySteps';
import { findOrigin } from './origin';

export const lossNotice: Leaving['lossNotice'] = () => {
  finishTyping();
  if (!losesWithPage()) return '';
  return frameworkText('MSG_ENTRIES_LOST', 'What you entered will be lost.');
};

export const renew: Leaving['renew'] = () => {
  if (holdForAnswer()) return;
  finishTyping();
  if (losesWithPage()) askToCancel(page.reload);
  else page.reload();
};

/** Whoever stays can copy their entries or, in a browser, sign on again in another window and go on. */
export const leaveAfterEnd: Leaving['leaveAfterEnd'] = (step) => {
  finishTyping();
  if (!page.isLoggedOut && !page.isTakenOver && losesWithPage()) {
    askToCancel(step, [], endText(openChanges.size));
  } else step();
};

/** True while a link calls somebody, for which the page stays. An older browser doesn't tell. */
let isCalling = false;

/**
 * Set while code leaves the page, as that of a screen may once a form is sent: the parts of the page whose entries are up
 * to that code.
 */
let leadingParts: Element[] | undefined;

ownGlobal('navigation')?.addEventListener('navigate', (event) => {
  const { destination, downloadRequest, userInitiated } = event;
  if (destination.sameDocument || downloadRequest !== null) return;
  const { isUsers, leading = [] } = findOrigin();
  isCalling = /^(tel|mailto):/i.test(destination.url);
  leadingParts = userInitiated || isLeavingForUser() || isUsers ? undefined : leading;
  // Some browsers raise no "beforeunload" for a page that stays. The next reload would then pass unasked.
  setTimeout(() => {
    isCalling = false;
    leadingParts = undefined;
  });
});

/**
 * Before a reload, or when the back key leads out of the app, only the browser itself can ask. It also asks after the end of
 * the session, when nothing is saved that code was sending.
 */
addEventListener('beforeunload', (event) => {
  page.noteLeaving();
  const { isCutOff } = page;
  if (isCalling || page.isLoggedOut || (page.isGoingOn && !isCutOff)) return;
  finishTyping();
  const isLost = isCutOff
    ? openChanges.size || losesWithPage()
    : isBeingSent() || losesWithPage(leadingParts);
  if (isLost) event.preventDefault();
});
