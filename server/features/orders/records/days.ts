/** Formats a date like `dayIn`. Months and days may be out of range. */
const day = (year: number, month: number, date: number): string =>
  new Date(Date.UTC(year, month, date)).toISOString().slice(0, 10);

const partsOf = (text: string) => text.split('-').map(Number) as [number, number, number];

export function addDays(from: string, days: number): string {
  const [year, month, date] = partsOf(from);
  return day(year, month - 1, date + days);
}

/** If the month is too short, this returns its last day. */
export function addMonths(from: string, months: number): string {
  const [year, month, date] = partsOf(from);
  const wanted = day(year, month - 1 + months, 1);
  const last = day(year, month + months, 0);
  return Number(last.slice(8)) < date ? last : `${wanted.slice(0, 8)}${from.slice(8)}`;
}
