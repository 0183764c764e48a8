/*
 * Runs the calendar's global functions in a browser, on markup with a large calendar and a small
 * one whose ids end in "-left". The import puts the functions and the list of Saturdays on the
 * global object, and the setup before each test supplies the remaining globals and fills the
 * selectors. Tests that move between months set the selectors first, because the functions read
 * the shown month from them, and then look at selectors, tables and heading.
 */
import { beforeEach, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import './monthCalendar';

type Call = (...given: unknown[]) => void;
const calendar = globalThis as unknown as Record<string, Call> & { saturdays: number[] };

const names =
  'January February March April May June July August September October November December';
const showDays = vi.fn();

const select = (id: string) => document.getElementById(id) as HTMLSelectElement;
const shown = (ending = '') =>
  `${select(`months${ending}`).value} ${select(`years${ending}`).value}`;
const rowsOf = (id: string) => [...(document.getElementById(id) as HTMLTableElement).rows];
const heading = () => document.getElementById('currentMonthAndYear')?.textContent;

function show(year: number, month: number): void {
  // Both pairs are set because a step back also moves the other calendar's pair, starting from
  // that pair's own values.
  for (const ending of ['', '-left']) {
    select(`months${ending}`).value = String(month);
    select(`years${ending}`).value = String(year);
  }
}

beforeEach(() => {
  document.body.innerHTML = `<b id="currentMonthAndYear"></b>
    <select id="months"></select><select id="years"></select><table id="days"></table>
    <select id="months-left"></select><select id="years-left"></select><table id="days-left"></table>`;
  const months = names.split(' ');
  const today = new Date().getDate();
  // The functions look these up when they run, so they can be set after the import. The years stop
  // before maxYear, which makes 2099 the last option, the same year at which the steps wrap.
  Object.assign(globalThis, {
    months,
    minYear: 1900,
    maxYear: 2100,
    today,
    showDays,
  });
  // Drawing a month only adds to this array, so without emptying it the first Saturday would come
  // from an earlier test.
  calendar.saturdays.length = 0;
  calendar.populateMonthsAndYears?.('months', 'years');
  calendar.populateMonthsAndYears?.('months-left', 'years-left');
});

// The rows depend on the first weekday plus the number of days. October 2021 begins on a Friday,
// and 5 + 31 = 36 cells take six rows, while February 2020 needs 6 + 29 = 35 and just fits five.
// February 2015 would fit four, but five is the minimum.
it.each([
  [2024, 1, 'February 1-29', 5, '110px'],
  [2000, 1, 'February 1-29', 5, '110px'],
  [1900, 1, 'February 1-28', 5, '110px'],
  [2021, 9, 'October 1-31', 6, '91px'],
  [2024, 5, 'June 1-30', 6, '91px'],
  [2020, 1, 'February 1-29', 5, '110px'],
  [2015, 1, 'February 1-28', 5, '110px'],
])('%i, month %i: %s in %i rows of %s', (year, month, title, count, height) => {
  calendar.loadCalendar?.(year, month, 1, 'days');
  const rows = rowsOf('days');
  expect([heading(), rows.length, rows[0]?.cells[0]?.style.height]).toEqual([title, count, height]);
  const first = document.getElementById('1') as HTMLTableCellElement;
  expect([first.cellIndex, first.textContent?.trim()]).toEqual([
    new Date(year, month).getDay(),
    '1',
  ]);
  // Saturday is weekday 6, so a month that begins on a Thursday, 4, has its first one on the 3rd.
  expect(calendar.saturdays[0]).toBe(7 - new Date(year, month).getDay());
});

// The last two values are what the small and then the large calendar's selectors show: a step
// forward moves only the pair that is passed, a step back moves both.
it.each([
  ['next', 'month', [2099, 11], '0 1980', '11 2099'],
  ['next', 'month', [1950, 11], '0 1951', '11 1950'],
  ['next', 'year', [2099, 4], '4 1900', '4 2099'],
  ['previous', 'month', [1980, 0], '11 2099', '11 2099'],
  ['previous', 'month', [2024, 1], '0 2024', '0 2024'],
  ['previous', 'year', [1900, 4], '4 2099', '4 2099'],
] as const)('%s %s from %j', (name, kind, [year, month], expected, other) => {
  show(year, month);
  calendar[name]?.(kind, 'months-left', 'years-left');
  expect([shown('-left'), shown()]).toEqual([expected, other]);
  // A step forward draws only the small table, so the large one is still as empty as the setup
  // left it.
  expect(rowsOf('days')).toHaveLength(name === 'next' ? 0 : rowsOf('days-left').length);
});

test('a chosen month shows in both calendars, whose days can be clicked', async () => {
  show(2024, 1);
  select('months-left').value = '2';
  calendar.monthChange?.('months-left', 'months', 'years-left');
  expect([shown(), heading()]).toEqual(['2 2024', 'March 1-31']);
  // Both tables show a 17. The small one comes last in the markup, and its days are the ones that
  // call showDays.
  await userEvent.click(page.getByText('17').last());
  expect(showDays).toHaveBeenCalledWith('2024', 'March', '17');
  select('years').value = '2023';
  calendar.yearChange?.('years', 'years-left', 'months');
  expect([shown('-left'), rowsOf('days-left').length]).toEqual(['2 2023', 5]);
});

test('only the current day of this year is marked', () => {
  const now = new Date();
  const marked = () => document.querySelectorAll('.telvora-calendar-date-today').length;
  calendar.loadCalendar?.(now.getFullYear(), now.getMonth(), 1, 'days');
  expect(marked()).toBe(1);
  // The page gives only the day of the month, so the same day and month a year later must not
  // match.
  calendar.loadCalendar?.(now.getFullYear() + 1, now.getMonth(), 1, 'days');
  expect(marked()).toBe(0);
});
