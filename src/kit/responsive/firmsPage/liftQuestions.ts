import { isForeign } from '../../document/foreignParts';
import './liftQuestions.css';
import { focusPlainWindow, isInMiddle, plainBoxes } from './plainWindows';

const mark = 'data-above-window';

/** These may open at any time, and their scripts then insist on an answer. */
export const questions = 'dialog, [role="dialog"], [role="alertdialog"]';

/** A firm whose scripts draw all drop-downs anew adds their lists to its own page, also those of a window. */
const openable = `${questions}, [role="listbox"]`;

/** What was open on another firm's page before each window. */
const openBefore = new WeakMap<Element, Element[]>();

/** What stands above the uppermost window now. */
let lifted: Element[] = [];

let additions: MutationObserver | undefined;

/** Several elements beside a window are looked at in a row, and finding this takes a while on a large page. */
let opened: Element[] | undefined;

/**
 * A closed window may still lie on the page, if it is transparent and takes no presses there. It fades in as it opens. While
 * the app shows it above its own, its style doesn't tell that it has gone below the page.
 */
function isTransparent(element: Element): boolean {
  const { pointerEvents, zIndex } = getComputedStyle(element);
  const takesNone = pointerEvents === 'none' || Number(zIndex) < 0 || element.hasAttribute(mark);
  return takesNone && !element.checkVisibility({ opacityProperty: true });
}

function findOpened(window: Element): Element[] {
  const isShown = (one: Element) =>
    isForeign(one) && one.checkVisibility({ visibilityProperty: true }) && !isTransparent(one);
  const open = [...document.querySelectorAll(openable)].filter(isShown);
  const boxes = plainBoxes().filter(isShown);
  // A notice at the edge may come to lie in the middle when the user turns the phone. It hasn't opened since then.
  const earlier = openBefore.get(window) ?? [...open, ...boxes];
  openBefore.set(window, earlier);
  return [...open, ...boxes.filter(isInMiddle)].filter((one) => !earlier.includes(one));
}

/**
 * Returns the questions and lists of another firm's page that have opened since the window. They are found anew after
 * `liftQuestions`.
 */
export function openSince(window: Element): Element[] {
  opened ??= findOpened(window);
  return opened;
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
  const liftedBefore = lifted;
  lifted = window ? openSince(window) : [];
  opened = undefined;
  if (!window) return;
  const level = levelOf(window);
  for (const question of lifted) {
    if (!(levelOf(question) > level)) question.setAttribute(mark, '');
    for (let around = question.parentElement; around; around = around.parentElement) {
      if (levelOf(around) <= level) around.setAttribute(mark, '');
    }
    const isNew = !liftedBefore.includes(question);
    if (isNew && !question.matches(openable)) focusPlainWindow(question);
  }
  additions = new MutationObserver(() => liftQuestions(window));
  additions.observe(document.body, { childList: true });
}
