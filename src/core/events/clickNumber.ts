import { longestGap } from './keyNumbers';
import { clickBefore } from './presses';

/**
 * Returns the number of a click within a series, also of one by a key. The `detail` of that stays 0, since menus, masks
 * and others tell by it that no pointer has pressed them. A click by code has no number, because each of them counts. Call
 * this during the click.
 */
export function clickNumber({ detail, isTrusted, target, timeStamp }: MouseEvent): number {
  if (detail > 0 || !isTrusted) return detail;
  if (!clickBefore || clickBefore.target !== target) return 1;
  return timeStamp - clickBefore.timeStamp < longestGap ? 2 : 1;
}
