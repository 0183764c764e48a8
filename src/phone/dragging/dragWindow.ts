import { isFunction } from '#core/values/kinds';
import { followPointer, offsetIn, type Point } from '#kit/document/gestures/followPointer';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';

interface WindowDragOptions {
  /** Selects the handle inside the element. */
  delegate?: string;
  /** "this" moves the element itself, anything else its parent. */
  move?: string;
  /** With this, a click runs the callback too. */
  click?: boolean;
  callback?(): void;
}

declare global {
  interface JQuery {
    /** Lets the user move a window by its handle. */
    varnelDrag(options?: WindowDragOptions): this;
  }
}

$.fn.varnelDrag = function ({ delegate, move, click, callback }: WindowDragOptions = {}) {
  return this.each((_, element) => {
    const moved = move === 'this' ? $(element) : $(element).parent();
    let grabbed: Point;
    const free = () => moved.removeClass('vq-no-dragable');
    followPointer(element, delegate ?? null, {
      start(point) {
        grabbed = offsetIn(moved, point);
        free();
      },
      move: ({ left, top }) => moved.offset({ left: left - grabbed.left, top: top - grabbed.top }),
      end: free,
    });
    if (!click) return;
    $(element).on(
      'click',
      everyTap((event) => {
        event.stopPropagation();
        if (isFunction(callback)) callback();
      }),
    );
  });
};
