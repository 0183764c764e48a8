/** Holidays on a fixed date, as `MM-dd`. */
const holidays = [
  { date: '01-26', text: 'Republic Day' },
  { date: '05-01', text: 'Labour Day' },
  { date: '08-15', text: 'Independence Day' },
  { date: '10-02', text: 'Gandhi Jayanti' },
  { date: '12-25', text: 'Christmas Day' },
];

/**
 * For 2026, '08-15' becomes '2026-08-15', the same form as the weekend days, so that equal dates
 * match.
 */
export const holidaysOf = (year: number) =>
  holidays.map(({ date, text }) => ({ day: `${year}-${date}`, text }));
