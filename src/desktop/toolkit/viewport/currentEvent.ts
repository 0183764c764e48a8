import type { Point } from '#kit/document/gestures/followPointer';

/** The last press of the user. Code that runs a moment later may open a menu where that was. */
export let currentEvent: MouseEvent | undefined;

for (const type of ['pointerdown', 'click', 'contextmenu'] as const) {
  const note = (event: MouseEvent) => {
    currentEvent = event;
  };
  document.addEventListener(type, note, { capture: true });
}

/** Returns where a menu for the event opens: under the pointer, or beside the element that was pressed with a key. */
export function menuTargetOf(event: MouseEvent): Element | Point {
  const { clientX, clientY, pageX, pageY, target } = event;
  return clientX || clientY ? { left: pageX, top: pageY } : (target as Element);
}
