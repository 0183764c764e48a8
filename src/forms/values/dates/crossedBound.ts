import { formatDate } from '#core/dates/dateText';
import { type DayLimits, dayRefusal } from './dayLimits';

interface CrossedBound {
  /** The last day on the right side. */
  bound: Date;
  /** Says it to the user, after the name of the field. */
  notice: string;
}

/** Tells which bound a day lies beyond, if it does. The pattern is one of single-letter codes. */
export function crossedBound(
  day: Date,
  limits: Pick<DayLimits, 'earliest' | 'latest'>,
  pattern: string,
): CrossedBound | undefined {
  const { earliest, latest } = limits;
  const refusal = dayRefusal(day, { earliest, latest });
  const bound = refusal === 'early' ? earliest : latest;
  if (!refusal || !bound) return undefined;
  const side = refusal === 'early' ? 'before' : 'after';
  return { bound, notice: `is ${side} ${formatDate(bound, pattern)}` };
}
