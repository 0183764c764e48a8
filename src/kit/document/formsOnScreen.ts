import { followLossQuestion } from '#core/dialogs/lossQuestion';
import { finishTyping } from '#core/events/finishTyping';
import { latestStep } from '#core/events/latestStep';
import { followPresses } from '#core/events/presses';
import { vq } from '#core/root';
import { endText } from '#core/server/lostAnswer';
import { page } from '#core/server/page';
import { isBeingSent, mustStay } from '#core/server/sentParts';
import { frameworkText } from '#core/texts/frameworkText';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import {
  askBeforeLoss,
  askToCancel,
  hasJustAsked,
  isAsking,
} from '#forms/containers/cancelQuestion';
import { findLeading, followsUsersStep } from '#forms/containers/formLocks';
import {
  giveUp,
  holdsEntries,
  losesWithPage,
  noteAgreedLoss,
  type StandingForm,
  standingForms,
  viewOf,
} from '#forms/submission/standingForms';
import './keepWhileTyping';
import { textOfHash } from '../layouts/addressCipher';
import { type AddressPairs, readPairs, saySame } from '../layouts/addressPairs';
import { findEntries, guardSteps, takeStep } from '../layouts/leaving';
import { widgetOf, widgetPopupOf, windowOf } from './formParts';
import { type HistoryStep, holdSteps, isLeavingForUser } from './historySteps';
import { elementWithId, isTextPart } from './markup/controls';
import { hasGoneOn } from './senders';

const isAtForm = (target: Element): boolean =>
  standingForms().some((form) => {
    const view = viewOf(form);
    return view && widgetOf(view)?.contains(target);
  });

/** A widget in a pop-up leads away like those on the page below. Other windows ask something, or belong to a form. */
function isInQuestion(target: Element): boolean {
  const window = windowOf(target);
  return window !== null && !window.contains(widgetPopupOf(target));
}

/**
 * What follows a press at a form or in a window is up to business code, which may go on to another screen when that form
 * has been sent. The user is only asked about forms elsewhere on the page. What follows any other press is a step of the
 * user's own, and so is a link that somebody else has written into a text there.
 */
followPresses(({ isTrusted, type, target }) => {
  if (!isTrusted || type === 'keydown' || !(target instanceof Element)) return;
  const link = target.closest('a[href]');
  const isLinkInText = link !== null && isTextPart(link);
  latestStep.isUsers = isLinkInText || (!isInQuestion(target) && !isAtForm(target));
});

/** The step may lead to others, such as one back in the browser, which then ask no more. */
function askOnce(step: () => void, part?: Element, ownParts?: Element[]): boolean {
  const goOn = (lost: StandingForm[]) => {
    giveUp(lost);
    step();
  };
  const leavesPage = part === document.documentElement;
  return askBeforeLoss(goOn, { part, ownParts, leavesPage });
}

/** Whoever goes on to another workspace reads there what has become of a form that is being sent. */
guardSteps((step, part, isOwnStep) => {
  if (isOwnStep ?? followsUsersStep()) {
    return (part !== undefined && mustStay(part)) || askOnce(step, part);
  }
  const ownParts = isOwnStep === false ? undefined : findLeading();
  return ownParts !== undefined && askOnce(step, part, ownParts);
});

findEntries(holdsEntries);

/** Only the removal of the question from the page tells of all the ways in which it closes. */
followLossQuestion(
  () =>
    new Promise((resolve) => {
      const follow = () => {
        if (isAsking()) return;
        removals.disconnect();
        resolve();
      };
      const removals = new MutationObserver(follow);
      removals.observe(document, { childList: true, subtree: true });
      follow();
    }),
);

const pairsAt = (address: string): AddressPairs => readPairs(textOfHash(new URL(address).hash));

type FormStep = Omit<HistoryStep, 'isFromSpare'>;

function isHeldByForm({ from, to, stepsBack, goOn }: FormStep): boolean {
  const { POPUP_ID: popupId, ...screen } = pairsAt(from);
  const { POPUP_ID: nextPopupId, ...nextScreen } = pairsAt(to);
  // On touch screens the address names the open pop-up, and a step that only closes that keeps the screen. The entry
  // before it may name another workspace, since the cards open one without the address.
  const keepsScreen = (popupId && stepsBack === 1) || saySame(screen, nextScreen);
  if (keepsScreen && popupId === nextPopupId) return false;
  const popup = keepsScreen ? elementWithId(popupId ?? '') : undefined;
  if (popup === null) return false;
  return mustStay(popup) || askOnce(goOn, popup);
}

holdSteps(isHeldByForm);
const isFirst = true;
holdSteps(hasJustAsked, isFirst);

/**
 * The user may also enter an address of the app in the browser, which the desktop doesn't follow. An older browser doesn't
 * report that before it is done.
 */
globalThis.navigation?.addEventListener('navigate', (event) => {
  const { destination, navigationType, userInitiated, cancelable } = event;
  const isEntered = userInitiated && navigationType !== 'traverse' && vq.HashManager !== undefined;
  if (!isEntered || !cancelable || !destination.sameDocument) return;
  const goOn = () => navigation.navigate(destination.url);
  if (isHeldByForm({ from: location.href, to: destination.url, stepsBack: -1, goOn })) {
    event.preventDefault();
  }
});

// Where no step back leads to another screen, the phone's key would ask whether to log out.
letWindowsTakeBackKey(() => mustStay());

/** True while a link calls somebody, for which the page stays. An older browser doesn't tell. */
let isCalling = false;

/**
 * Set while code leaves the page, as that of a screen may once a form is sent: the parts of the page whose entries are up
 * to that code.
 */
let leadingParts: Element[] | undefined;

globalThis.navigation?.addEventListener('navigate', (event) => {
  const { destination, downloadRequest, userInitiated } = event;
  if (destination.sameDocument || downloadRequest !== null) return;
  const isUsers = userInitiated || isLeavingForUser() || followsUsersStep();
  isCalling = /^(tel|mailto):/i.test(destination.url);
  leadingParts = isUsers ? undefined : (!hasGoneOn() && findLeading()) || [];
  // Some browsers raise no "beforeunload" for a page that stays. The next reload would then pass unasked.
  setTimeout(() => {
    isCalling = false;
    leadingParts = undefined;
  });
});

function renewOrAsk(losesEntries: () => boolean): void {
  if (mustStay()) return;
  finishTyping();
  if (losesEntries()) askToCancel(page.reload);
  else page.reload();
}

page.leaveScreen = (step) => takeStep(step, undefined, true);

page.renew = () => renewOrAsk(losesWithPage);

page.agreeToRenew = () => {
  const losesMore = noteAgreedLoss();
  return () => renewOrAsk(losesMore);
};

page.lossNotice = () => {
  finishTyping();
  if (!losesWithPage()) return '';
  return frameworkText('MSG_ENTRIES_LOST', 'What you entered will be lost.');
};

/** Whoever stays can copy their entries or, in a browser, sign on again in another window and go on. */
page.leaveAfterEnd = (step) => {
  finishTyping();
  if (!page.isLoggedOut && !page.isTakenOver && losesWithPage()) {
    askToCancel(step, [], endText(page.openChanges.size));
  } else step();
};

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
    ? page.openChanges.size || losesWithPage()
    : isBeingSent() || losesWithPage(leadingParts);
  if (isLost) event.preventDefault();
});
