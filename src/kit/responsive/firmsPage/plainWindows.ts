import { isForeign } from '../../document/foreignParts';
import { controlsIn } from '../../document/markup/controls';

/** A frame may hold a sign-on from elsewhere. */
const controls = 'input, select, textarea, button, iframe';

const fields = 'input:not([type="button"])';

/** Returns the outermost box in which a control is placed. */
function boxAround(control: HTMLElement): HTMLElement {
  let box = control;
  for (let around = box.offsetParent; around && around !== document.body; ) {
    box = around as HTMLElement;
    around = box.offsetParent;
  }
  return box;
}

/** Headers, notices and buttons that lead to the top lie at the edges. */
export function isInMiddle(box: Element): boolean {
  const { left, top, right, bottom } = box.getBoundingClientRect();
  const isBeside = left > innerWidth / 2 || right < innerWidth / 2;
  return !isBeside && top < innerHeight * 0.75 && bottom > innerHeight * 0.25;
}

/** A closed window may have shrunk to a point. */
function isOnScreen(box: Element): boolean {
  const { left, top, right, bottom, width, height } = box.getBoundingClientRect();
  const isWithin = left < innerWidth && right > 0 && top < innerHeight && bottom > 0;
  return isWithin && width > 0 && height > 0;
}

/**
 * Returns the boxes that lie over another firm's page and ask for something. Most firms write their windows without any
 * role, as such a box in the middle of the screen.
 */
export function plainBoxes(): HTMLElement[] {
  const boxes = new Set(controlsIn(document, controls).filter(isForeign).map(boxAround));
  const isPlaced = (box: Element) => /fixed|absolute/.test(getComputedStyle(box).position);
  return [...boxes].filter((box) => isOnScreen(box) && isPlaced(box));
}

/**
 * Gives the focus to the first field of such a window if it is a sign-on. That firm's script couldn't do so while the window
 * was out of use, and the user would type a password into a field below. An offer, a survey or a greeting of a chat may open
 * at any time, and leaves the user in the form that they are filling in.
 */
export function focusPlainWindow(window: Element): void {
  if (window.contains(document.activeElement)) return;
  const isInUse = (field: HTMLElement) => field.tabIndex >= 0 && field.checkVisibility();
  const inUse = controlsIn(window, fields).filter(isInUse);
  if (inUse.some((field) => field.matches('[type="password" i]'))) {
    inUse[0]?.focus({ preventScroll: true });
  }
}
