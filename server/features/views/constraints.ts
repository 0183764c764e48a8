/*
 * Turns the filters of a list into tests for single values. A constraint's name selects a
 * function, which reads and checks what the filter asks for once, and returns a test to run on the
 * value of each record. An unreadable number, date or period is therefore refused before a record
 * is tested. Days are compared as "YYYY-MM-DD" texts, whose alphabetical order is also their order
 * in time.
 */
import type { FilterFields } from './filterFields';
import { dayOf, numberOf } from './values';

type Test = (value: string) => boolean;

/**
 * This call and those in the map run while the module loads, which works because the helpers they
 * call are function declarations. As constants further down, they would not be initialized yet.
 */
const atLeast = comparedTo((value, asked) => value >= asked);
const atMost = comparedTo((value, asked) => value <= asked);

/** For each constraint, a function that takes a filter and today's date in India, and returns the test for a value. */
export const CONSTRAINTS = new Map<string, (filter: FilterFields, today: string) => Test>([
  ['contains', inAnyCase((value, part) => value.includes(part))],
  ['equals', equals],
  ['strEquals', equals],
  ['startsWith', inAnyCase((value, part) => value.startsWith(part))],
  ['endsWith', inAnyCase((value, part) => value.endsWith(part))],
  ['=', comparedTo((value, asked) => value === asked)],
  ['<>', comparedTo((value, asked) => value !== asked)],
  ['>', comparedTo((value, asked) => value > asked)],
  ['<', comparedTo((value, asked) => value < asked)],
  ['>=', atLeast],
  ['L', atLeast],
  ['<=', atMost],
  ['M', atMost],
  ['dtEquals', onDay((day, asked) => day === asked)],
  ['lt', onDay((day, asked) => day < asked)],
  ['gt', onDay((day, asked) => day > asked)],
  ['range', (filter) => between(filter.day('VALUE_DATE'), filter.day('VALUE_DATE2'))],
  ['PREVIOUS_MONTH', (_, today) => between(`${lastMonth(today)}-01`, `${lastMonth(today)}-31`)],
  ['LAST_N_DAY', (filter, today) => between(daysBefore(today, filter.period()), today)],
  ['LAST_N_MONTH', (filter, today) => between(monthsBefore(today, filter.period()), today)],
  ['in', isIn],
]);

function inAnyCase(holds: (value: string, part: string) => boolean) {
  return (filter: FilterFields): Test => {
    const part = filter.text('VALUE_TXT').toLowerCase();
    return (value) => holds(value.toLowerCase(), part);
  };
}

/** The phone sends flags as words, and the desktop as letters. */
const flags = new Map([
  ['true', 'Y'],
  ['false', 'N'],
]);

/**
 * Both sides are translated, so "true" matches "Y" whichever of them the record holds. Other texts
 * must match exactly, including their case.
 */
function equals(filter: FilterFields): Test {
  const plain = (value: string) => flags.get(value) ?? value;
  const asked = plain(filter.text('VALUE_TXT'));
  return (value) => plain(value) === asked;
}

/**
 * Matches whole values with regard to case. An empty list matches nothing.
 */
function isIn(filter: FilterFields): Test {
  const asked = filter.list();
  return (value) => asked.includes(value);
}

function comparedTo(holds: (value: number, asked: number) => boolean) {
  return (filter: FilterFields): Test => {
    const asked = filter.number('VALUE_TXT');
    // A value that is no number becomes NaN, which fails every comparison except "<>".
    return (value) => holds(numberOf(value), asked);
  };
}

function onDay(holds: (day: string, asked: string) => boolean) {
  return (filter: FilterFields): Test => {
    const asked = filter.day('VALUE_DATE');
    // An unreadable day is an empty text, which sorts before every date and would otherwise pass
    // "lt".
    return (value) => dayOf(value) !== '' && holds(dayOf(value), asked);
  };
}

/** Both days are included. */
const between =
  (first: string, last: string): Test =>
  (value) =>
    dayOf(value) >= first && dayOf(value) <= last;

/**
 * Parsing and printing both use UTC, so the day can't shift. 7 days before "2026-03-10" is
 * "2026-03-03".
 */
const daysBefore = (day: string, days: number) =>
  new Date(Date.parse(day) - days * 24 * 60 * 60 * 1000).toISOString().slice(0, 10);

/** The result may be an impossible date, such as "2026-02-31", but the comparison is still right. */
function monthsBefore(day: string, months: number): string {
  // Months are counted from year 0, so that going back crosses years: "2026-01-31" less 1 month
  // gives 24311, which is year 2025 and remainder 11, thus "2025-12-31".
  const [year, month] = day.split('-').map(Number) as [number, number];
  const count = year * 12 + month - 1 - months;
  return `${Math.floor(count / 12)}-${String((count % 12) + 1).padStart(2, '0')}${day.slice(7)}`;
}

const lastMonth = (today: string) => monthsBefore(today, 1).slice(0, 7);
