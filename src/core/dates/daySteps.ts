export const addDays = (day: Date, count: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count);

/** In a shorter month the last day takes the place of a missing one. */
export function addMonths(day: Date, count: number): Date {
  const [year, month] = [day.getFullYear(), day.getMonth() + count];
  const lastDay = new Date(year, month + 1, 0).getDate();
  return new Date(year, month, Math.min(day.getDate(), lastDay));
}
