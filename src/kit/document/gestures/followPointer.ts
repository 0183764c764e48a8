import { Lifetime } from '#core/components/lifetime';
import { $ } from '../jquery';
import { listen } from '../listen';

/** A point on the page, in pixels. */
export interface Point {
  left: number;
  top: number;
}

export interface Drag {
  start(point: Point, press: MouseEvent | TouchEvent): void;
  move(point: Point, event: MouseEvent | TouchEvent): void;
  end(): void;
  /**
   * Runs in place of `end` when the drag is cancelled: by Escape, by the system, or because its
   * owner has ended.
   */
  cancel?(): void;
}

interface DragOptions {
  /** A press that moves less than this many pixels stays a click. */
  threshold?: number;
  /** Selects elements of the handle, such as buttons, on which a press starts no drag. */
  ignores?: string;
}

function pointOf({ originalEvent }: JQuery.TriggeredEvent): Point {
  const event = originalEvent as MouseEvent | TouchEvent;
  const { pageX, pageY } = 'touches' in event ? (event.touches[0] as Touch) : event;
  return { left: pageX, top: pageY };
}

/** Returns the point relative to the upper left corner of the element. */
export function offsetIn(element: JQuery, { left, top }: Point): Point {
  const corner = element.offset() ?? { left: 0, top: 0 };
  return { left: left - corner.left, top: top - corner.top };
}

const distance = (one: Point, other: Point): number =>
  Math.hypot(one.left - other.left, one.top - other.top);

/**
 * The browser makes a click of every press that ends on the same element, even after a drag. It would also follow a
 * link there, of which nobody else hears.
 */
function dropNextClick(): void {
  const drop = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('click', drop, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', drop, { capture: true }));
}

/** Escape must not reach the window around the drag, or that would close. */
export function breakOffByEscape(gesture: Lifetime, breakOff: () => void): void {
  const onKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    breakOff();
    document.addEventListener('mouseup', dropNextClick, { once: true });
  };
  document.addEventListener('keydown', onKey, { capture: true });
  gesture.own(() => document.removeEventListener('keydown', onKey, { capture: true }));
}

/**
 * Follows the mouse or the first finger from a press on the handle until its release. A quick hand
 * may leave the handle on the way. The returned function ends this, and cancels a drag.
 */
export function followPointer(
  element: HTMLElement,
  handle: string | null,
  drag: Drag,
  { threshold = 0, ignores }: DragOptions = {},
): () => void {
  let gesture = new Lifetime();
  let breakOff = () => {};

  function follow(press: JQuery.TriggeredEvent): void {
    // The other buttons open menus.
    if (press.button || (ignores && $(press.target).closest(ignores).length)) return;
    press.stopPropagation();
    // The browser turns a touch into a tap only if the default of the press is not prevented.
    if (press.type === 'mousedown') press.preventDefault();
    const origin = pointOf(press);
    let isDragged = false;
    let isBroken = false;
    const begin = () => {
      isDragged = true;
      drag.start(origin, press.originalEvent as MouseEvent);
    };
    if (!threshold) begin();

    gesture = new Lifetime();
    gesture.own(() => {
      if (!isDragged) return;
      if (isBroken && drag.cancel) drag.cancel();
      else drag.end();
      if (threshold) dropNextClick();
    });
    const move = (event: JQuery.TriggeredEvent) => {
      const point = pointOf(event);
      if (!isDragged && distance(point, origin) < threshold) return;
      event.preventDefault();
      if (!isDragged) begin();
      drag.move(point, event.originalEvent as MouseEvent);
    };
    breakOff = () => {
      isBroken = true;
      gesture.end();
    };
    // The events of a finger all go to the element that it first touched.
    listen(gesture, press.target, 'touchmove', move);
    listen(gesture, document, 'mousemove', move);
    listen(gesture, document, 'mouseup touchend', () => gesture.end());
    listen(gesture, document, 'touchcancel', breakOff);
    if (drag.cancel) breakOffByEscape(gesture, breakOff);
  }

  const lifetime = new Lifetime();
  listen(lifetime, element, 'mousedown touchstart', handle, follow);
  return () => {
    lifetime.end();
    breakOff();
  };
}
