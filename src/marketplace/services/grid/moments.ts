import { formatDate, readDate } from '#core/dates/dateText';

/** The model and the server have every date and time in this form, "DD/MM/YYYY HH:mm:ss". */
const storedFormat = 'd/m/Y H:i:s';
export const dayFormat = 'd/m/Y';
export const timeFormat = 'H:i';

const typedDayFormat = 'j/n/Y';
const readableFormats = [storedFormat, 'd/m/Y H:i', dayFormat, typedDayFormat, 'H:i:s', timeFormat];

export const momentText = (moment: Date): string => formatDate(moment, storedFormat);

/** A time without a day is one of today. */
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

/** Returns undefined for a day or a time that cannot be taken. What was not entered stays as it was. */
export function enteredMoment(
  before: Date,
  entered: { day?: string; time?: string },
  { earliest, latest }: Bounds = {},
): Date | undefined {
  const day = entered.day ? readMoment(entered.day) : before;
  const time = entered.time ? readMoment(entered.time) : before;
  if (!day || !time) return undefined;
  const moment = new Date(day);
  moment.setHours(time.getHours(), time.getMinutes(), time.getSeconds(), 0);
  const isWithin = moment >= (earliest ?? moment) && moment <= (latest ?? moment);
  return isWithin ? moment : undefined;
}
