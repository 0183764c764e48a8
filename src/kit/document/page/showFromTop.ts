import { dropSecondTap } from '../gestures/dropSecondTap';

/**
 * Call this when the user turns the page of a list. The buttons for that are below the last row, so the new page would
 * show from its end. The second tap of a hasty user would now hit a row.
 */
export function showFromTop(list: Element): void {
  if (list.getBoundingClientRect().top < 0) list.scrollIntoView();
  dropSecondTap();
}
