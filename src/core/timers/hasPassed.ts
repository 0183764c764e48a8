/**
 * Returns whether the period has passed since a time. The browser's timers fire up to a millisecond early
 * by the clock, and whoever took that for too early would wait for a whole period more. Server scripts may
 * leave the period out, which then has passed at once.
 */
export const hasPassed = (period: number, since: number, now = Date.now()): boolean =>
  !(now - since < period - 1);
