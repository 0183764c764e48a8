import type { Point } from '#kit/document/gestures/followPointer';

/** Returns where a menu for the event opens: under the pointer, or beside the element that was pressed with a key. */
export function menuTargetOf(event: MouseEvent): Element | Point {
  const { clientX, clientY, pageX, pageY, target } = event;
  return clientX || clientY ? { left: pageX, top: pageY } : (target as Element);
}
