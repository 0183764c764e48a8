import { followPointer } from '#kit/document/gestures/followPointer';
import { Carrying, type Load } from './carrying';

/** In pixels. A press that moves less counts as a click. */
const threshold = 3;

/**
 * Lets the user drag data from an element to the drop targets of its groups. `start` returns the data, or nothing
 * where no drag begins. The returned function removes the source.
 */
export function dragSource<Data>(
  element: HTMLElement,
  groups: string[],
  start: (press: MouseEvent | TouchEvent) => Load<Data> | undefined,
): () => void {
  let carrying: Carrying<Data> | undefined;
  return followPointer(
    element,
    null,
    {
      start(point, press) {
        const load = start(press);
        carrying = load && new Carrying(element, groups, load, point);
      },
      move: (point, event) => carrying?.move(point, event),
      end: () => carrying?.drop(),
      cancel: () => carrying?.cancel(),
    },
    { threshold },
  );
}
