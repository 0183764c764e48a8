import { isSecondTap } from '#core/events/secondTap';
import '#core/events/tapNumbers';

let hasPageChanged = false;

/**
 * To be called when a window, a menu or a panel comes over the page or leaves it. The second tap of a hasty user would
 * hit what lies under the finger now: the answer to a question that nobody has read, or a record below.
 */
export function dropSecondTap(): void {
  hasPageChanged = true;
}

function follow(event: MouseEvent): void {
  if (!hasPageChanged) return;
  if (isSecondTap(event)) {
    event.preventDefault();
    event.stopImmediatePropagation();
    // The clicks of scripts have no number, and may belong to the first tap.
  } else if (event.type === 'click' && event.detail === 1) hasPageChanged = false;
}

// A press may already take the focus out of a panel, which then closes.
for (const type of ['mousedown', 'click', 'dblclick'] as const) {
  addEventListener(type, follow, true);
}
