import { Lifetime } from '#core/components/lifetime';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';

/** Describes a place on the page. */
export interface Point {
  left: number;
  top: number;
}

interface Drag {
  start(point: Point): void;
  move(point: Point): void;
  end(): void;
}

function pointOf({ originalEvent }: JQuery.TriggeredEvent): Point {
  const event = originalEvent as MouseEvent | TouchEvent;
  const { pageX, pageY } = 'touches' in event ? (event.touches[0] as Touch) : event;
  return { left: pageX, top: pageY };
}

/** Returns where the point lies, seen from the corner of the element. */
export function offsetIn(element: JQuery, { left, top }: Point): Point {
  const corner = element.offset() ?? { left: 0, top: 0 };
  return { left: left - corner.left, top: top - corner.top };
}

/**
 * Follows the mouse or the first finger from a press on the handle until it is let go. It may leave
 * the handle on its way, as a quick hand does.
 */
export function followPointer(element: HTMLElement, handle: string | null, drag: Drag): void {
  $(element).on('mousedown touchstart', handle, (press) => {
    press.stopPropagation();
    // The browser makes a tap out of a touch only while the press keeps its default.
    if (press.type === 'mousedown') press.preventDefault();
    drag.start(pointOf(press));
    const gesture = new Lifetime();
    gesture.own(() => drag.end());
    const move = (event: JQuery.TriggeredEvent) => {
      event.preventDefault();
      drag.move(pointOf(event));
    };
    // The events of a finger all go to the element that it has touched first.
    listen(gesture, press.target, 'touchmove', move);
    listen(gesture, document, 'mousemove', move);
    listen(gesture, document, 'mouseup touchend touchcancel', () => gesture.end());
  });
}
