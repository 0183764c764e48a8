/**
 * When the user goes from a text field to one of these, the text field loses the focus only after
 * the whole tap. Another text field gets the focus at the first touch.
 */
const tapped = `button, a, label, [role="tab"], [role="switch"] + *, input:is([type="checkbox"], [type="radio"])`;

/** These get the focus, or open, at the first touch, also where a label stands around them. */
const entered = 'textarea, select, input:not([type="checkbox"], [type="radio"], [type="file"])';

const isTyped = (element: Element | null): element is HTMLElement =>
  element?.matches('input, textarea') === true;

/** Loses the focus at the end of the tap. */
let left: HTMLElement | undefined;

function startTap(event: MouseEvent): void {
  // The window around a form hears the same tap.
  if (event.defaultPrevented) return;
  const part = event.currentTarget as HTMLElement;
  const { activeElement } = document;
  const target = event.target as Element;
  const isSteady = !target.matches(entered) && target.closest(tapped) !== null;
  const isLeaving = isSteady && isTyped(activeElement) && part.contains(activeElement);
  left = isLeaving ? activeElement : undefined;
  if (left) event.preventDefault();
}

function endTap(): void {
  left?.blur();
  left = undefined;
}

/**
 * When the user leaves a field, its message appears or disappears, and everything below moves, as
 * does the head of a window. The tap that has caused this would miss its target, so the field keeps
 * the focus until the tap is complete. A second call for the same form or window changes nothing.
 */
export function steadyTaps(part: HTMLElement): void {
  part.addEventListener('mousedown', startTap);
  part.addEventListener('click', endTap, true);
}
