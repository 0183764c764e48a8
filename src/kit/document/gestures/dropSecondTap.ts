import { dropPresses } from '#core/events/presses';
import { isSecondTap } from '#core/events/secondTap';

let hasPageChanged = false;

/**
 * Call this when a window, a menu or a panel opens over the page or closes, and when the user folds
 * a part of the page or removes a row. Otherwise the second tap of a hasty user would hit what is
 * under the finger now: the answer to an unread question, a record below, or the button that sends
 * the form. A key that is pressed twice would hit what has the focus now.
 */
export function dropSecondTap(): void {
  hasPageChanged = true;
}

/** Returns whether the page has changed since the first of two hasty taps, so that the second one no longer counts. */
export const isOvertaken = (tap: { detail?: number }): boolean =>
  hasPageChanged && isSecondTap(tap);

dropPresses((press) => {
  if (isOvertaken(press)) return true;
  // Clicks by scripts and keys have no count. They may belong to the first press.
  if (/^(click|keydown)$/.test(press.type) && press.detail === 1) hasPageChanged = false;
  return false;
});
