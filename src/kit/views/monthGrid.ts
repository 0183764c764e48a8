const daysInWeek = 7;

/**
 * Returns the weeks of the month around a date, which begin on Sunday. Days of other months are
 * undefined.
 */
export function monthGrid(date: Date): (Date | undefined)[][] {
  const [year, month] = [date.getFullYear(), date.getMonth()];
  const daysBefore = new Date(year, month, 1).getDay();
  const lastDay = new Date(year, month + 1, 0).getDate();
  const weeks = Math.ceil((daysBefore + lastDay) / daysInWeek);
  return Array.from({ length: weeks }, (_, week) =>
    Array.from({ length: daysInWeek }, (_, index) => {
      const day = week * daysInWeek + index + 1 - daysBefore;
      return day >= 1 && day <= lastDay ? new Date(year, month, day) : undefined;
    }),
  );
}

/**
 * Returns the 42 days of six weeks that include a month. They begin in the previous month, so that
 * the user sees where that ends.
 */
export function sixWeeks(month: Date, firstWeekday = 0): Date[] {
  const [year, index] = [month.getFullYear(), month.getMonth()];
  const distance = new Date(year, index, 1).getDay() - firstWeekday;
  const daysBefore = distance > firstWeekday ? distance : distance + daysInWeek;
  return Array.from(
    { length: 6 * daysInWeek },
    (_, dayIndex) => new Date(year, index, dayIndex + 1 - daysBefore),
  );
}
