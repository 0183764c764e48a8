const offset = 5.5 * 60 * 60 * 1000;

/** Returns India's wall clock, whatever the machine's zone: `2026-03-10T12:00:00`. */
const wallClock = (date: Date) => new Date(date.getTime() + offset).toISOString().slice(0, 19);

/** Formats a time as `2026-03-10T12:00:00+05:30`. */
export const isoTime = (date: Date) => `${wallClock(date)}+05:30`;

/** Formats a time as `10/03/2026 12:00:00`. */
export function displayTime(date: Date): string {
  const [day = '', time] = wallClock(date).split('T');
  return `${day.split('-').reverse().join('/')} ${time}`;
}

/** Returns the day of a time as `2026-03-10`, which compares as text. */
export const dayIn = (date: Date) => wallClock(date).slice(0, 10);

/** Formats the start of such a day like `isoTime`. */
export const midnight = (day: string) => `${day}T00:00:00+05:30`;

export const yearIn = (date: Date) => Number(dayIn(date).slice(0, 4));
