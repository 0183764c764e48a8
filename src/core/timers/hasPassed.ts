/**
 * Returns whether a period has passed. The browser's timers may fire up to a millisecond early by
 * the clock. Code that took that for too early would wait for another whole period. Server scripts
 * may omit the period, which then counts as passed.
 */
export const hasPassed = (period: number, since: number, now = Date.now()): boolean =>
  !(now - since < period - 1);
