/** The two halves of a double tap come within so many milliseconds, and so many pixels from each other. */
const longestBreak = 500;
const sway = 20;

/** Returns the tap whose listeners are running, if any. */
export const currentTap = (): MouseEvent | undefined =>
  window.event?.type === 'click' ? (window.event as MouseEvent) : undefined;

/** Returns whether the tap is the second half of a double tap that the other one has begun. */
export const isSecondHalf = (tap: MouseEvent, first: MouseEvent): boolean =>
  tap.detail > 1 &&
  tap.timeStamp - first.timeStamp < longestBreak &&
  Math.hypot(tap.clientX - first.clientX, tap.clientY - first.clientY) < sway;
