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
