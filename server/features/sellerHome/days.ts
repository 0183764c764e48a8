import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';

const DAY = 24 * 60 * 60 * 1000;

/** Returns the date this many days later, as `10/03/2026`. */
export const dayFrom = (now: Date, days: number): string =>
  displayTime(new Date(now.getTime() + days * DAY)).slice(0, 10);

/** Returns the date this many days from now, in the user's format. */
export const dayFromNow = (days: number, { now, settings }: Context): string =>
  inUserFormat(dayFrom(now(), days), settings);
