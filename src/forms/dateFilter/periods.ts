import dayjs from 'dayjs';

/** The maximum length of a range in days, months or years. */
export interface Period {
  unit: keyof typeof units;
  length: number;
}

const day = 86_400_000;

const universalDay = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());

/** Counts in universal time, so that daylight saving does not affect the result. */
export const dateDiffInDays = (later: Date, earlier: Date): number =>
  Math.trunc((universalDay(later) - universalDay(earlier)) / day);

/** Returns the number of whole months between two dates, in either order. */
export function calculateTotalMonthsDifference(one: Date, other: Date): number {
  const [earlier, later] = one < other ? [one, other] : [other, one];
  const years = later.getFullYear() - earlier.getFullYear();
  const months = 12 * years + later.getMonth() - earlier.getMonth();
  return later.getDate() < earlier.getDate() ? months - 1 : months;
}

const yearsBegun = (later: Date, earlier: Date) =>
  Math.ceil(calculateTotalMonthsDifference(later, earlier) / 12);

const units = {
  D: { name: 'day', textKey: 'DAYS', count: dateDiffInDays },
  M: { name: 'month', textKey: 'MONTHS', count: calculateTotalMonthsDifference },
  Y: { name: 'year', textKey: 'YEARS', count: yearsBegun },
} as const;

/** With an unknown unit or an invalid length, there is no limit. */
export function readPeriod(unit = '', value = ''): Period | undefined {
  const length = Number.parseInt(value, 10);
  if (!Object.hasOwn(units, unit) || Number.isNaN(length)) return undefined;
  return { unit: unit as Period['unit'], length };
}

export const unitTextKey = ({ unit }: Period): string => units[unit].textKey;

export const exceeds = ({ unit, length }: Period, from: Date, to: Date): boolean =>
  units[unit].count(to, from) > length;

/** Returns the day one period after a date, or with -1 before it. */
export const periodAway = ({ unit, length }: Period, date: Date, direction: 1 | -1): Date =>
  dayjs(date)
    .add(direction * length, units[unit].name)
    .toDate();
