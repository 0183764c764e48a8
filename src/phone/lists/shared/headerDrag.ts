import { isEmpty, isFunction, isString } from '#core/values/kinds';
import { followPointer, offsetIn, type Point } from '#kit/document/gestures/followPointer';
import { $ } from '#kit/document/jquery';
import './headerDrag.css';

interface HeaderDragOptions {
  /** The targets on which the element can be dropped. */
  droppableElement?: JQuery | HTMLElement | string;
  /**
   * Returns the markup or text to insert. Without a result, that is the text of the element. With
   * false, nothing is inserted.
   */
  onDrop?(this: HTMLElement, dropped: JQuery): unknown;
}

declare global {
  interface JQuery {
    /** Lets the user drag the names of elements onto others. */
    varnelDragDrop(options?: HeaderDragOptions): this;
  }
}

function isInside(element: HTMLElement, { left, top }: Point): boolean {
  const offset = offsetIn($(element), { left, top });
  const { offsetWidth, offsetHeight } = element;
  return (
    offset.left > 0 && offset.top > 0 && offset.left < offsetWidth && offset.top < offsetHeight
  );
}

function drop(target: HTMLElement, dropped: JQuery, { onDrop }: HeaderDragOptions): void {
  const answer = isFunction(onDrop) ? onDrop.call(target, dropped) : undefined;
  if (answer === false) return;
  const isBlank = isEmpty(answer) || (isString(answer) && answer.trim() === '');
  $(target).append(isBlank ? document.createTextNode(dropped.text()) : (answer as string));
}

$.fn.varnelDragDrop = function (options: HeaderDragOptions = {}) {
  return this.addClass('varnel-draggable-main').each((_, element) => {
    let copy = $();
    let grabbed: Point;
    let pointer: Point;
    followPointer(element, null, {
      start(point) {
        pointer = point;
        grabbed = offsetIn($(element), point);
        const label = $(element).children('[data-lbl]').first();
        copy = label
          .clone()
          .addClass('varnel-draggable')
          .text(label.attr('data-fieldName') ?? '');
      },
      move(point) {
        pointer = point;
        if (!copy[0]?.isConnected) copy.appendTo(document.body);
        $(document.body).addClass('vq-noselect');
        copy.offset({ left: point.left - grabbed.left, top: point.top - grabbed.top });
      },
      end() {
        const targets = $(options.droppableElement as string).toArray();
        for (const target of targets) if (isInside(target, pointer)) drop(target, copy, options);
        $(document.body).removeClass('vq-noselect');
        copy.remove();
      },
    });
  });
};
