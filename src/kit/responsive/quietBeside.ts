import { dialogAround, isAroundApp, isForeign } from '../document/foreignParts';
import { lowerQuiet } from './lowerQuiet';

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
function mayAsk(element: Element): boolean {
  const question = 'dialog, [role="dialog"], [role="alertdialog"]';
  return element.matches(question) || element.querySelector(question) !== null;
}

let quietElements: Element[] = [];

let changesBeside: MutationObserver | undefined;

const openingSigns = {
  childList: true,
  subtree: true,
  attributeFilter: ['class', 'style', 'hidden'],
};

/**
 * Keeps the focus and screen readers within a modal window, and the others in use. Without one, the whole page is in use
 * again. A modal dialog of the browser covers them all, so the user must be able to answer it. One that is still closed may
 * open by itself, such as another firm's question whether to stay signed on.
 *
 * Returns whether something else of that firm's page covers the window. The callback runs when that may have changed.
 */
export function quietBeside(
  window: HTMLElement | undefined,
  inUse: HTMLElement[],
  onChange: () => void,
): boolean {
  changesBeside?.disconnect();
  const changes = new MutationObserver(onChange);
  changesBeside = changes;
  for (const element of quietElements) element.removeAttribute('inert');
  quietElements = [];
  let isCovered = false;
  const quietWithin = (parent: Element) => {
    for (const beside of parent.children) {
      const isQuiet = beside.hasAttribute('inert') || inUse.some((one) => beside.contains(one));
      if (isQuiet || beside.matches('dialog, script, style')) continue;
      if (isAroundApp(beside)) {
        changes.observe(beside, { childList: true });
        quietWithin(beside);
        continue;
      }
      if (isForeign(beside)) {
        changes.observe(beside, openingSigns);
        const isAbove = window !== undefined && beside.contains(elementInMiddle(window));
        isCovered ||= isAbove;
        if (isAbove || mayAsk(beside)) continue;
      }
      quietElements.push(beside);
    }
  };
  let inner: Element | undefined = window;
  for (; inner?.parentElement && inner !== document.body; inner = inner.parentElement) {
    quietWithin(inner.parentElement);
  }
  lowerQuiet(quietElements, window);
  for (const element of quietElements) element.setAttribute('inert', '');
  return isCovered;
}
