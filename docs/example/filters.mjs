// Dates travel as DD/MM/YYYY. With the year first, they compare as texts.

export const byYear = (date) => date.split('/').reverse().join('');

/**
 * The padding to two digits matters: without it, the texts that `byYear` makes would differ in
 * length and compare wrongly.
 */
const { format } = new Intl.DateTimeFormat('en-GB', {
  day: '2-digit',
  month: '2-digit',
  year: 'numeric',
});

export function daysAgo(count) {
  const day = new Date();
  // `setDate` accepts zero and negative days, and goes back into earlier months: 3 March less 5
  // days is 26 February in 2026.
  day.setDate(day.getDate() - count);
  return format(day);
}

/** Returns the year and the month. */
function monthAgo(count) {
  const now = new Date();
  // The date is the first of the month, so no short month can shift it. In January 2026, a count
  // of 1 gives month -1, which becomes "202512".
  return byYear(format(new Date(now.getFullYear(), now.getMonth() - count))).slice(0, 6);
}

/**
 * Both ends count as inside. The bounds have to come with the year first, while `date` is still
 * DD/MM/YYYY.
 */
const isBetween = (date, first, last) => byYear(date) >= first && byYear(date) <= last;
const today = () => byYear(daysAgo(0));

const tests = {
  contains: (value, { TXT }) => String(value).toLowerCase().includes(TXT.toLowerCase()),
  strEquals: (value, { TXT }) => String(value) === TXT,
  '=': (value, { TXT }) => value === Number(TXT),
  '>': (value, { TXT }) => value > Number(TXT),
  '<': (value, { TXT }) => value < Number(TXT),
  // Only desktops ask for these two.
  L: (value, { TXT }) => value >= Number(TXT),
  M: (value, { TXT }) => value <= Number(TXT),
  dtEquals: (value, { DATE }) => value === DATE,
  lt: (value, { DATE }) => byYear(value) < byYear(DATE),
  gt: (value, { DATE }) => byYear(value) > byYear(DATE),
  range: (value, { DATE, DATE2 }) => isBetween(value, byYear(DATE), byYear(DATE2)),
  LAST_N_DAY: (value, { PERIOD }) => isBetween(value, byYear(daysAgo(Number(PERIOD))), today()),
  // Joins the earlier month to today's day. On 31 March 2026, a count of 1 gives "20260231", which
  // is no real date but still compares correctly as text.
  LAST_N_MONTH: (value, { PERIOD }) =>
    isBetween(value, monthAgo(Number(PERIOD)) + today().slice(6), today()),
  PREVIOUS_MONTH: (value) => byYear(value).startsWith(monthAgo(1)),
};

/** Returns whether a record passes the filters of a request. Their numbers begin with 1. */
export function passes(record, fields) {
  for (let number = 1; number <= Number(fields.COLUMN_COUNT ?? 0); number++) {
    const field = (name) => fields[`FILTER${number}_${name}`] ?? '';
    const names = ['TXT', 'DATE', 'DATE2', 'PERIOD'];
    const asked = Object.fromEntries(names.map((name) => [name, field(`VALUE_${name}`)]));
    // A record has to pass every filter, and the first failure ends the loop. The constraint has
    // to be a key of `tests`.
    if (!tests[field('CONSTRAINT')](record[field('FIELD')], asked)) return false;
  }
  return true;
}
