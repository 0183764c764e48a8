import { isSecondTap } from '#core/events/secondTap';

/** The latest click has closed what it was on. */
let hasUncovered = false;

/**
 * Whatever floats calls this when it closes. The second click of a hasty user then meets what lay below, such as a row
 * of a list, and isn't meant for that.
 */
export function spareBelow(closing: Element): void {
  const { event } = window;
  if (event?.type === 'click' && event.composedPath().includes(closing)) hasUncovered = true;
}

for (const name of ['click', 'dblclick'] as const) {
  window.addEventListener(
    name,
    (event) => {
      if (!isSecondTap(event)) hasUncovered = false;
      else if (hasUncovered) {
        event.preventDefault();
        event.stopPropagation();
      }
    },
    true,
  );
}
