import { followPointer, type Point } from '#kit/document/gestures/followPointer';

const between = (value: number, least: number, most: number) =>
  Math.max(least, Math.min(value, most));

/** The user moves the box by its title, and never off the page. The returned function ends that. */
export function moveByTitle(box: HTMLElement): () => void {
  let place: Point = { left: 0, top: 0 };
  let start = { pointer: place, place, box: new DOMRect() };
  // A box that opens again stands in the middle, wherever it was before.
  box.style.translate = '';
  const drag = {
    start(pointer: Point) {
      start = { pointer, place, box: box.getBoundingClientRect() };
    },
    move({ left, top }: Point) {
      const { pointer, box: from } = start;
      const { clientWidth, clientHeight } = document.documentElement;
      const right = between(left - pointer.left, -from.left, clientWidth - from.right);
      const down = between(top - pointer.top, -from.top, clientHeight - from.bottom);
      place = { left: start.place.left + right, top: start.place.top + down };
      box.style.translate = `${place.left}px ${place.top}px`;
    },
    end() {},
  };
  return followPointer(box, '.web-window__head', drag, { ignores: 'button' });
}
