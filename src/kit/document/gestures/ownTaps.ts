import { isSecondTap } from '#core/events/secondTap';

/**
 * Returns a test for taps on one control of a row. After a tap that deletes the row, the next row's
 * control is under the finger, and the second tap of a hasty user is not meant for it.
 */
export function ownTaps(): (tap: { detail?: number }) => boolean {
  let isTapped = false;
  return (tap) => {
    isTapped ||= !isSecondTap(tap);
    return isTapped;
  };
}
