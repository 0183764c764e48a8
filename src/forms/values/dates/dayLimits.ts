import type { Count } from '../../contract/definition';

export interface DayLimits {
  /** The bounds are inclusive. */
  earliest?: Date;
  latest?: Date;
  /** Sunday is 0. */
  weekdays?: readonly Count[];
  isListed?(day: Date): boolean;
}

/** Names the first reason for which a day can't be chosen. */
export type DayRefusal = 'early' | 'late' | 'weekday' | 'listed';

export const midnightOf = (moment: Date): Date =>
  new Date(moment.getFullYear(), moment.getMonth(), moment.getDate());

export function dayRefusal(moment: Date, limits: DayLimits): DayRefusal | undefined {
  const { earliest, latest, weekdays, isListed } = limits;
  const day = midnightOf(moment);
  if (earliest && day < midnightOf(earliest)) return 'early';
  if (latest && day > midnightOf(latest)) return 'late';
  if (weekdays?.map(Number).includes(day.getDay())) return 'weekday';
  return isListed?.(day) ? 'listed' : undefined;
}
