import { isFunction } from '#core/values/kinds';
import { followPointer, offsetIn, type Point } from '#kit/document/gestures/followPointer';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';

interface ElementDragOptions {
  /** With false, the element does not move sideways. */
  dragX?: boolean;
  /** With false, it does not move up and down. */
  dragY?: boolean;
  /** With this, a click without a move also runs the callback, with the two arguments. */
  useClick?: boolean;
  callback?(first: unknown, second: unknown): void;
  firstArgument?: unknown;
  secondArgument?: unknown;
}

declare global {
  interface JQuery {
    /** Lets the user move an element on the page. */
    drag(options?: ElementDragOptions): this;
  }
}

/** A finger that taps still moves by a few pixels. */
const tolerance = 4;

const name = 'drag';

$.fn.drag = function (given: ElementDragOptions = {}) {
  return this.each((_, element) => {
    const moved = $(element);
    if (moved.data(name)) return;
    const options = {
      dragX: true,
      dragY: true,
      firstArgument: null,
      secondArgument: null,
      ...given,
    };
    moved.data(name, options);
    let pressed: Point;
    let grabbed: Point;
    let isMoved = false;
    followPointer(element, null, {
      start(point) {
        pressed = point;
        grabbed = offsetIn(moved, point);
        isMoved = false;
        moved.addClass('draggable');
      },
      move({ left, top }) {
        // On a mirrored page, the distance from the right would outweigh that from the left.
        if (isMoved && options.dragX) {
          moved.offset({ left: left - grabbed.left }).css('right', 'auto');
        }
        if (isMoved && options.dragY) moved.offset({ top: top - grabbed.top });
        isMoved ||= Math.hypot(left - pressed.left, top - pressed.top) > tolerance;
      },
      end: () => moved.removeClass('draggable'),
    });
    if (!options.useClick) return;
    moved.on(
      'click',
      everyTap((event) => {
        event.stopPropagation();
        const { callback, firstArgument, secondArgument } = options;
        if (!isMoved && isFunction(callback)) callback(firstArgument, secondArgument);
      }),
    );
  });
};
