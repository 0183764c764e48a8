export const addDays = (day: Date, count: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count);

/** If the month has no such day, its last day counts. */
export function addMonths(day: Date, count: number): Date {
  const [year, month] = [day.getFullYear(), day.getMonth() + count];
  const lastDay = new Date(year, month + 1, 0).getDate();
  return new Date(year, month, Math.min(day.getDate(), lastDay));
}
