/**
 * When the user goes from a text field to one of these, the text field loses the focus only after
 * the whole tap. Another text field gets the focus at the first touch.
 */
const tapped = `button, a, label, [role="tab"], [role="switch"] + *, input:is([type="checkbox"], [type="radio"])`;

const isTyped = (element: Element | null): element is HTMLElement =>
  element?.matches('input, textarea') === true;

/**
 * When the user leaves a field, its message appears or disappears, and everything below moves. The
 * tap that has caused this would miss its target, so the field keeps the focus until the tap is
 * complete.
 */
export function steadyTaps(form: HTMLElement): void {
  let left: HTMLElement | undefined;
  form.addEventListener('mousedown', (event) => {
    const { activeElement } = document;
    const target = (event.target as Element).closest(tapped);
    const isLeaving = target && isTyped(activeElement) && form.contains(activeElement);
    left = isLeaving && !event.defaultPrevented ? activeElement : undefined;
    if (left) event.preventDefault();
  });
  form.addEventListener(
    'click',
    () => {
      left?.blur();
      left = undefined;
    },
    true,
  );
}
