/** Reads "GMT+0530" and "GMT+05:30". Any other text means no offset. */
export function offsetMinutes(text: string | null | undefined): number {
  const [, sign, hours, minutes] = /^.{3}([+-])(\d\d):?(\d\d)$/.exec(text?.trim() ?? '') ?? [];
  return sign ? Number(`${sign}1`) * (Number(hours) * 60 + Number(minutes)) : 0;
}

/**
 * Changes the displayed time and not the instant, so the device's own summer time must not affect
 * it.
 */
export function shift(date: Date, minutes: number): Date {
  return new Date(
    date.getFullYear(),
    date.getMonth(),
    date.getDate(),
    date.getHours(),
    date.getMinutes() + minutes,
    date.getSeconds(),
    date.getMilliseconds(),
  );
}
