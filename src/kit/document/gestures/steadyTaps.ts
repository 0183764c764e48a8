/** Leaving a text for one of these takes a whole tap, while another text gets the focus as soon as it is touched. */
const tapped = `button, a, label, [role="tab"], [role="switch"] + *, input:is([type="checkbox"], [type="radio"])`;

const isTyped = (element: Element | null): element is HTMLElement =>
  element?.matches('input, textarea') === true;

/**
 * The message of a field comes and goes when the user leaves it, and moves all that stands below. A tap there would
 * miss, so the field keeps the focus until the tap has reached its target.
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
