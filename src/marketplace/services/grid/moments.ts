import { formatDate, readDate } from '#core/dates/dateText';

/** The format of dates and times in the model and on the server, "DD/MM/YYYY HH:mm:ss". */
const storedFormat = 'd/m/Y H:i:s';
export const dayFormat = 'd/m/Y';
export const timeFormat = 'H:i';

const typedDayFormat = 'j/n/Y';
const readableFormats = [storedFormat, 'd/m/Y H:i', dayFormat, typedDayFormat, 'H:i:s', timeFormat];

export const momentText = (moment: Date): string => formatDate(moment, storedFormat);

/** A time without a date means today. */
export function readMoment(text: string | null): Date | undefined {
  for (const format of text ? readableFormats : []) {
    const moment = readDate(String(text).trim(), format);
    if (moment) return moment;
  }
}

export interface Bounds {
  earliest?: Date;
  latest?: Date;
}

/** Returns the nearest allowed date and time. */
export function moveWithin(moment: Date, { earliest, latest }: Bounds): Date {
  if (earliest && moment < earliest) return earliest;
  return latest && moment > latest ? latest : moment;
}

/**
 * Returns undefined for an invalid date or time. The part that the user hasn't entered stays as it was. On the first
 * and the last allowed day, the time may move into the bounds.
 */
export function enteredMoment(
  before: Date,
  entered: { day?: string; time?: string },
  bounds: Bounds = {},
): Date | undefined {
  const day = entered.day ? readMoment(entered.day) : before;
  const time = entered.time ? readMoment(entered.time) : before;
  if (!day || !time) return undefined;
  const moment = new Date(day);
  moment.setHours(time.getHours(), time.getMinutes(), time.getSeconds(), 0);
  const nearest = moveWithin(moment, bounds);
  const isSameDay = nearest.toDateString() === moment.toDateString();
  return nearest === moment || (isSameDay && !entered.time) ? nearest : undefined;
}
