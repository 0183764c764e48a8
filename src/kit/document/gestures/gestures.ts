import './gestures.css';

/** Describes where the finger came down, in pixels from the window's upper left corner. */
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

/** A finger moves these, or a part of them. */
const movable = '.vq-slider, .leaflet-container';

let start: { touch: Touch; time: number; scrolled: number } | undefined;

/** Returns how far all that stands around the target is scrolled sideways. */
function scrolledAround(target: EventTarget): number {
  let scrolled = 0;
  for (let element = target as Element | null; element; element = element.parentElement) {
    scrolled += element.scrollLeft;
  }
  return scrolled;
}

/** A second finger makes it another gesture. */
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
  // Whoever moves a slider or a map, or reads a wide table, wants no other page or tab.
  const hasMoved =
    (touch.target as Element).closest(movable) || scrolledAround(touch.target) !== scrolled;
  if (hasMoved && !isFromEdge(detail)) return;
  const type = way < 0 ? 'swipeleft' : 'swiperight';
  touch.target.dispatchEvent(new CustomEvent(type, { detail, bubbles: true }));
}

// The page must not wait for these before it scrolls.
const passive = { capture: true, passive: true };
document.addEventListener('touchstart', begin, passive);
document.addEventListener('touchend', end, passive);

const edge = 16;

/** A swipe from so near the edge of the screen opens the side bar, and means nothing to the page. */
export const isFromEdge = ({ startX }: SwipeStart): boolean =>
  Math.min(startX, innerWidth - startX) < edge;

/** On a touch device a tooltip that opens on hover would swallow the tap. */
export const isTouchDevice = (): boolean => 'ontouchstart' in document.documentElement;
