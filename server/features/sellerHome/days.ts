import { displayTime } from '../../core/indiaTime';

const DAY = 24 * 60 * 60 * 1000;

/** Returns the date this many days from now, as `10/03/2026`. */
export const dayFrom = (now: Date, days: number): string =>
  displayTime(new Date(now.getTime() + days * DAY)).slice(0, 10);
