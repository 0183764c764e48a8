import type { Point } from '#kit/document/gestures/followPointer';

/** The last press of the user. What it has led to may run a moment later, and then open a menu at its place. */
export let currentEvent: MouseEvent | undefined;

for (const type of ['pointerdown', 'click', 'contextmenu'] as const) {
  const note = (event: MouseEvent) => {
    currentEvent = event;
  };
  document.addEventListener(type, note, { capture: true });
}

/** Returns where the event was: under the pointer, or at the element that was pressed with a key. */
export function placeOf(event: MouseEvent): Element | Point {
  const { clientX, clientY, pageX, pageY, target } = event;
  return clientX || clientY ? { left: pageX, top: pageY } : (target as Element);
}
