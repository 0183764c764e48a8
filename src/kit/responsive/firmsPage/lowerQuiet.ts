import { isForeign } from '../../document/foreignParts';
import './lowerQuiet.css';

const mark = 'data-behind-window';

/** In pixels. Fixed headers and menus lie at the edges of the screen. */
const fromEdge = 24;

/** Returns the elements of another firm's page that the user sees over a window at the edges of the screen. */
function elementsOver(window: Element): Element[] {
  const covering = new Set<Element>();
  for (const x of [fromEdge, innerWidth / 2, innerWidth - fromEdge]) {
    for (const y of [fromEdge, innerHeight / 2, innerHeight - fromEdge]) {
      const shown = document.elementsFromPoint(x, y);
      const above = shown.slice(0, Math.max(shown.indexOf(window), 0));
      for (const element of above) if (isForeign(element)) covering.add(element);
    }
  }
  return [...covering];
}

/**
 * Keeps what the user can't use behind a window. Another firm's header or menu may lie above all windows of the app, and
 * would hide their titles and fields. Each stays behind until it is in use again: its style may change slowly, and would
 * not yet tell.
 */
export function lowerQuiet(quietElements: Element[], window?: Element): void {
  const isQuiet = (element: Element) => quietElements.some((quiet) => quiet.contains(element));
  for (const element of document.querySelectorAll(`[${mark}]`)) {
    if (!isQuiet(element)) element.removeAttribute(mark);
  }
  if (!window || !quietElements.some(isForeign)) return;
  const level = Number(getComputedStyle(window).zIndex);
  for (const covering of elementsOver(window)) {
    let element: Element | null = covering;
    for (; element && isQuiet(element); element = element.parentElement) {
      if (Number(getComputedStyle(element).zIndex) >= level) element.setAttribute(mark, '');
    }
  }
}
