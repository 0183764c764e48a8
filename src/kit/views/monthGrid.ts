const daysInWeek = 7;

/** The weeks of the month that holds the date, from Sunday on. Days of other months are left out. */
export function monthGrid(date: Date): (Date | undefined)[][] {
  const [year, month] = [date.getFullYear(), date.getMonth()];
  const daysBefore = new Date(year, month, 1).getDay();
  const lastDay = new Date(year, month + 1, 0).getDate();
  const weeks = Math.ceil((daysBefore + lastDay) / daysInWeek);
  return Array.from({ length: weeks }, (_, week) =>
    Array.from({ length: daysInWeek }, (_, place) => {
      const day = week * daysInWeek + place + 1 - daysBefore;
      return day >= 1 && day <= lastDay ? new Date(year, month, day) : undefined;
    }),
  );
}

/**
 * Returns the 42 days of the six weeks around a month. They begin in the month before, so that the user
 * sees where it ends.
 */
export function sixWeeks(month: Date, firstWeekday = 0): Date[] {
  const [year, index] = [month.getFullYear(), month.getMonth()];
  const distance = new Date(year, index, 1).getDay() - firstWeekday;
  const daysBefore = distance > firstWeekday ? distance : distance + daysInWeek;
  return Array.from(
    { length: 6 * daysInWeek },
    (_, place) => new Date(year, index, place + 1 - daysBefore),
  );
}
