import { isForeign } from '../document/foreignParts';
import './liftQuestions.css';

const mark = 'data-above-window';

/** These may open at any time, and their scripts then insist on an answer. */
export const questions = 'dialog, [role="dialog"], [role="alertdialog"]';

/** A firm whose scripts draw all drop-downs anew adds their lists to its own page, also those of a window. */
const openable = `${questions}, [role="listbox"]`;

const controls = 'input, select, textarea, button';

/** Returns the fixed element in which a control lies, or the body. */
function boxAround(control: HTMLElement): HTMLElement {
  let box = control;
  while (box.offsetParent) box = box.offsetParent as HTMLElement;
  return box;
}

/** Headers, notices and buttons that lead to the top lie at the edges. */
function isInMiddle(box: HTMLElement): boolean {
  const { left, top, right, bottom } = box.getBoundingClientRect();
  const isBeside = left > innerWidth / 2 || right < innerWidth / 2;
  return !isBeside && top < innerHeight * 0.75 && bottom > innerHeight * 0.25;
}

/** Most firms write their windows without any role. They are fixed in the middle of the screen, and ask for something. */
function windowsWithoutRole(): HTMLElement[] {
  const foreign = [...document.querySelectorAll<HTMLElement>(controls)].filter(isForeign);
  return [...new Set(foreign.map(boxAround))].filter(isInMiddle);
}

/** What was open on another firm's page before each window. */
const openBefore = new WeakMap<Element, Element[]>();

let additions: MutationObserver | undefined;

/** Returns the questions and lists of another firm's page that have opened since the window. */
export function openSince(window: Element): Element[] {
  const open = [...document.querySelectorAll(openable), ...windowsWithoutRole()].filter(
    (one) => isForeign(one) && one.checkVisibility({ visibilityProperty: true }),
  );
  const earlier = openBefore.get(window) ?? open;
  openBefore.set(window, earlier);
  return open.filter((one) => !earlier.includes(one));
}

/** Returns NaN for an element that has no level of its own. */
const levelOf = (element: Element): number => Number(getComputedStyle(element).zIndex);

/**
 * Shows what has opened on another firm's page since the window above that, such as the question whether to stay signed on.
 * Its script may keep the focus there, and the user would answer unseen while typing in the window.
 */
export function liftQuestions(window?: Element): void {
  additions?.disconnect();
  for (const element of document.querySelectorAll(`[${mark}]`)) element.removeAttribute(mark);
  if (!window) return;
  const level = levelOf(window);
  for (const question of openSince(window)) {
    if (!(levelOf(question) > level)) question.setAttribute(mark, '');
    for (let around = question.parentElement; around; around = around.parentElement) {
      if (levelOf(around) <= level) around.setAttribute(mark, '');
    }
  }
  additions = new MutationObserver(() => liftQuestions(window));
  additions.observe(document.body, { childList: true });
}
