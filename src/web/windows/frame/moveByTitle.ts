import { followPointer, type Point } from '#kit/document/gestures/followPointer';

const between = (value: number, least: number, most: number) =>
  Math.max(least, Math.min(value, most));

/** Lets the user move the box by its title, but never off the page. Returns the function that ends this. */
export function moveByTitle(box: HTMLElement): () => void {
  let offset: Point = { left: 0, top: 0 };
  let start = { pointer: offset, offset, box: new DOMRect() };
  // A box that opens again stands in the middle, wherever the user had moved it.
  box.style.translate = '';
  const drag = {
    start(pointer: Point) {
      start = { pointer, offset, box: box.getBoundingClientRect() };
    },
    move({ left, top }: Point) {
      const { pointer, box: from } = start;
      const { clientWidth, clientHeight } = document.documentElement;
      const right = between(left - pointer.left, -from.left, clientWidth - from.right);
      const down = between(top - pointer.top, -from.top, clientHeight - from.bottom);
      offset = { left: start.offset.left + right, top: start.offset.top + down };
      box.style.translate = `${offset.left}px ${offset.top}px`;
    },
    end() {},
  };
  return followPointer(box, '.web-window__head', drag, { ignores: 'button' });
}
