import { dayIn, displayTime } from '../../../core/indiaTime';
import type { Incident } from '../incident';

const DAY = 24 * 60 * 60 * 1000;
const DAYS_TO_ESCALATION = 3;
const DAYS_TO_REPLY = 10;

export const daysAfter = (time: string | Date, days: number): Date =>
  new Date(new Date(time).getTime() + days * DAY);

/** Formats a time as `10/03/2026 12:00:00`. */
export const timeText = (time: string): string => displayTime(new Date(time));

/** Formats the day of a time as `10/03/2026`. */
export const dayText = (time: string | Date): string => displayTime(new Date(time)).slice(0, 10);

/** Returns the number of midnights in India between the two times. */
export const daysBetween = (from: string, to: Date): number =>
  (Date.parse(dayIn(to)) - Date.parse(dayIn(new Date(from)))) / DAY;

/** The parties have some days to agree before one of them can involve the marketplace. */
export const escalationDay = ({ CREATED_AT }: Incident): string =>
  dayText(daysAfter(CREATED_AT, DAYS_TO_ESCALATION));

export const isLongOpen = ({ CREATED_AT }: Incident, now: Date): boolean =>
  daysBetween(CREATED_AT, now) >= DAYS_TO_ESCALATION;

/** Returns whether the accused has missed the time limit of a notice. */
export const isOverdue = ({ notice }: Incident, now: Date): boolean =>
  notice !== undefined && daysBetween(notice.at, now) > DAYS_TO_REPLY;
