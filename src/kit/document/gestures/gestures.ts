import './gestures.css';

/** The point where the finger touched down, in pixels from the window's upper left corner. */
export interface SwipeStart {
  startX: number;
  startY: number;
}

declare global {
  interface GlobalEventHandlersEventMap {
    swipeleft: CustomEvent<SwipeStart>;
    swiperight: CustomEvent<SwipeStart>;
  }
}

const shortest = 30;
const steepest = 75;
const slowest = 1000;

/** The user moves these elements, or parts of them, with a finger. */
const movable = '.vq-slider, .leaflet-container';

let start: { touch: Touch; time: number; scrolled: number } | undefined;

/** Returns how far the elements around the target are scrolled sideways. */
function scrolledAround(target: EventTarget): number {
  let scrolled = 0;
  for (let element = target as Element | null; element; element = element.parentElement) {
    scrolled += element.scrollLeft;
  }
  return scrolled;
}

/** A second finger makes it a different gesture. */
function begin({ touches, timeStamp }: TouchEvent): void {
  const [touch] = touches;
  start =
    touch && touches.length === 1
      ? { touch, time: timeStamp, scrolled: scrolledAround(touch.target) }
      : undefined;
}

function end({ changedTouches, timeStamp }: TouchEvent): void {
  const [last] = changedTouches;
  if (!start || !last) return;
  const { touch, time, scrolled } = start;
  start = undefined;
  const way = last.clientX - touch.clientX;
  const isFlat = Math.abs(last.clientY - touch.clientY) < steepest;
  if (Math.abs(way) <= shortest || !isFlat || timeStamp - time > slowest) return;
  const detail: SwipeStart = { startX: touch.clientX, startY: touch.clientY };
  // A user who moves a slider or a map, or scrolls a wide table, does not want another page or tab.
  const hasMoved =
    (touch.target as Element).closest(movable) || scrolledAround(touch.target) !== scrolled;
  if (hasMoved && !isFromEdge(detail)) return;
  const type = way < 0 ? 'swipeleft' : 'swiperight';
  touch.target.dispatchEvent(new CustomEvent(type, { detail, bubbles: true }));
}

// With passive listeners, the page scrolls without waiting for them.
const passive = { capture: true, passive: true };
document.addEventListener('touchstart', begin, passive);
document.addEventListener('touchend', end, passive);

const edge = 16;

/**
 * A swipe that starts this close to the edge of the screen opens the side bar, so the page ignores
 * it.
 */
export const isFromEdge = ({ startX }: SwipeStart): boolean =>
  Math.min(startX, innerWidth - startX) < edge;

/** A tooltip that opens on hover would swallow the tap on a touch device. */
export const isTouchDevice = (): boolean => 'ontouchstart' in document.documentElement;
