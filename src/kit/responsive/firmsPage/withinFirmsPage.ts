import { holdsOwnPart, isForeign } from '../../document/foreignParts';
import '../../document/liftAboveApp';
import { standAboveDialog } from './aboveDialog';
import { dialogAround, isOpen, windowHost } from './firmsDialog';
import { followFirmsPage, type WindowInFirmsPage } from './firmsPage';
import { keepOnScreen } from './keepOnScreen';
import { liftQuestions, openSince, questions } from './liftQuestions';
import { lowerQuiet } from './lowerQuiet';
import './ownToggles';

/**
 * Returns what the user sees in the middle of the screen, which every modal window covers. A window in another firm's
 * dialog may stand above all layers, so what counts there is the middle of that dialog.
 */
function elementInMiddle(window: Element): Element | null {
  const screen = new DOMRect(0, 0, innerWidth, innerHeight);
  const { left, top, right, bottom } = dialogAround(window)?.getBoundingClientRect() ?? screen;
  const x = (Math.max(left, 0) + Math.min(right, innerWidth)) / 2;
  const y = (Math.max(top, 0) + Math.min(bottom, innerHeight)) / 2;
  const shown = document.elementsFromPoint(x, y);
  return shown.find((one) => !one.closest('.modal[popover]')) ?? null;
}

/**
 * A question of another firm's page, such as that about cookies, may stand at an edge of the screen, and its script then
 * refuses all presses elsewhere until the user has answered. It may open at any time.
 */
const mayAsk = (element: Element): boolean =>
  element.matches(questions) || element.querySelector(questions) !== null;

/** Returns whether an element shows nothing now. Some scripts draw their windows into an empty one. */
const showsNothing = (element: Element): boolean =>
  element.matches('div:empty') || getComputedStyle(element).display === 'none';

/** A window that is an element of the firm's own only tells by an attribute that it opens. */
const openingSigns = {
  childList: true,
  subtree: true,
  attributeFilter: ['class', 'style', 'hidden', 'open'],
};

/** Hears when the firm opens or closes a popover over a window, or an element of its own that draws its window late. */
function followLateWindows({ lifetime, onChange }: WindowInFirmsPage): void {
  const follow = ({ target }: Event) => {
    if (isForeign(target as Element)) onChange();
  };
  // A popover changes none of its attributes, and its event doesn't bubble. Other windows slide or fade in.
  for (const type of ['toggle', 'transitionend', 'animationend']) {
    document.addEventListener(type, follow, true);
    lifetime.own(() => document.removeEventListener(type, follow, true));
  }
  // An element of the firm's own may draw its window a moment after it was told to open, and then moves the focus there.
  const afterDrawing = lifetime.whileAlive(onChange);
  const openings = new MutationObserver(() => requestAnimationFrame(afterDrawing));
  openings.observe(document.body, { subtree: true, attributeFilter: ['open'] });
  lifetime.own(() => openings.disconnect());
}

followFirmsPage({
  windowHost,
  isInClosedDialog(window) {
    const dialog = dialogAround(window);
    return dialog !== null && !isOpen(dialog);
  },
  useBeside(window, element, changes) {
    if ([...element.children].some(holdsOwnPart)) {
      changes.observe(element, { childList: true });
      return 'holdsApp';
    }
    if (!isForeign(element)) return undefined;
    changes.observe(element, openingSigns);
    // That firm's script gives the focus to the sign-on that it has just shown, before the app hears of that. In an inert
    // one, it would stay in a field of the window, and the user would type a password there.
    if (showsNothing(element)) return 'asks';
    if (window && element.contains(elementInMiddle(window))) {
      // That firm's script may also take it off the page.
      changes.observe(document.body, { childList: true });
      return 'covers';
    }
    const hasOpened = window && openSince(window).some((one) => element.contains(one));
    return hasOpened || mayAsk(element) ? 'asks' : undefined;
  },
  lowerQuiet(quietElements, window) {
    lowerQuiet(quietElements, window);
    liftQuestions(window);
  },
  keepInSight(element, window) {
    standAboveDialog(element, window);
    keepOnScreen(element, window);
    followLateWindows(window);
  },
});
