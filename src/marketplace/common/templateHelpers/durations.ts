import { readDateTime } from '#core/dates/dateTimes';
import { ownText } from '../values/ownText';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

/** The hours of each unit, by the last letter of "HOUR" or "DAY". A day of the acceptance period counts double. */
const hoursOf = new Map([
  ['R', 1],
  ['Y', 48],
]);

/** Returns the hours of a setting such as "48 HOUR", or undefined for any other unit. */
function periodOf(setting: unknown): number | undefined {
  const text = String(setting ?? '');
  const hours = hoursOf.get(text.slice(-1));
  return hours && hours * Number.parseInt(text, 10);
}

/** Returns NaN when the moment or the period is invalid. */
const timeLeft = (hours: number | undefined, from: unknown): number =>
  Number(readDateTime(from)) + Number(hours) * HOUR - Date.now();

function inWords(time: number): string {
  const [length, unit] =
    time >= HOUR ? [HOUR, 'hour'] : time >= MINUTE ? [MINUTE, 'minute'] : [SECOND, 'second'];
  const count = Math.floor(time / length);
  return `${count} ${ownText(`${unit}${count === 1 ? '' : 's'}`)}`;
}

/** Returns the remaining time of a period of hours. */
export function getDuration(hours: number, confirmedAt: unknown): string {
  const left = timeLeft(hours, confirmedAt);
  return left > 0 ? inWords(left) : 'Invalid confirmedAt date';
}

export function getExpireDuration(confirmedAt: unknown, setting: unknown): string | undefined {
  const hours = periodOf(setting);
  return hours === undefined ? undefined : getDuration(hours, confirmedAt);
}

Object.assign(globalThis, { getDuration, getExpireDuration });

export const durationValues = {
  /** For an expired order it returns an empty text. */
  getOrderExpireDuration(confirmedAt: unknown, setting: unknown): string {
    const left = timeLeft(periodOf(setting), confirmedAt);
    return left > 0 ? inWords(left) : '';
  },

  getExpireDurationClass(confirmedAt: unknown, setting: unknown): string {
    const left = timeLeft(periodOf(setting), confirmedAt);
    if (!(left > 0) || left >= 24 * HOUR) return 'normal-duration';
    return left >= 12 * HOUR ? 'low-alert-duration' : 'highlight';
  },
};
