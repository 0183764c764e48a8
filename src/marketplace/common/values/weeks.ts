/**
 * Returns the number of calendar weeks from a day to the end of its month. Weeks start on a weekday counted from 0,
 * Sunday.
 */
export function getNumberOfWeeksInMonth(
  year: number,
  month: number,
  firstDay = 1,
  firstWeekday = 0,
): number {
  const weekday = new Date(year, month - 1, firstDay).getDay();
  const daysLeft = new Date(year, month, 0).getDate() - firstDay + 1;
  return Math.ceil((((weekday - firstWeekday + 7) % 7) + daysLeft) / 7);
}
