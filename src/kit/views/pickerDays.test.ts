import { expect, test } from 'vitest';
import { pickerDays, refusalText } from './pickerDays';

const day = (date: number, month = 2) => new Date(2026, month - 1, date);
const rules = { format: 'd/m/Y' };

test.each<[string, Date, number | undefined, Date]>([
  ['a month that begins on a Sunday follows a whole week', day(10), undefined, day(25, 1)],
  ['one that begins on a Wednesday follows three days', day(1, 4), undefined, day(29, 3)],
  ['a week may begin on a Monday', day(10), 1, day(26, 1)],
])('%s', (_, month, firstWeekday, first) => {
  const days = pickerDays(month, rules, { firstWeekday });
  expect([days.length, days[0]?.date]).toEqual([42, first]);
});

const holidays = [
  { date: day(15), text: 'Sunday feast' },
  { date: day(17), text: 'Fair day' },
  { date: day(18) },
  { date: day(26), text: 'Late' },
];

const february = {
  ...rules,
  minValue: new Date(2026, 1, 3, 18),
  minText: 'From {0}',
  maxValue: day(25),
  maxText: 'Until {0}',
  disabledDays: [0],
  disabledDaysText: 'Closed',
  disabledDates: ['17/02/2026', day(19)],
  disabledDatesText: '%0 is taken',
  markNationalHolidays: true,
  holidayList: holidays,
  parsedHolidayDates: [
    holidays.map(({ date }) => date.getTime()),
    holidays.map(({ text }) => text),
  ] as [number[], (string | undefined)[]],
  nationalHolidaysCls: 'fair',
  weedEndText: 'Weekend',
};

const off = 'x-date-disabled';
const weekend = 'x-datepickerplus-weekends';
const holiday = 'x-datepickerplus-nationalholidays fair';

test.each<[number, string, string | undefined]>([
  [2, off, 'From 03/02/2026'],
  [3, 'x-date-active', undefined],
  [7, weekend, 'Weekend'],
  [10, 'x-date-active x-date-today', 'Today'],
  [15, `${off} ${weekend}`, 'Weekend'],
  [17, `${off} ${holiday}`, 'Fair day'],
  [18, holiday, undefined],
  [19, off, '19/02/2026 is taken'],
  [26, off, 'Until 25/02/2026'],
  [28, off, 'Until 25/02/2026'],
])('day %i of February looks like "%s" and says "%s"', (date, classes, tip) => {
  const days = pickerDays(day(1), february, { today: new Date(2026, 1, 10, 9) });
  const found = days.find((cell) => cell.date.getTime() === day(date).getTime());
  expect([found?.classes.join(' '), found?.tip]).toEqual([classes, tip]);
  expect(found?.isDisabled).toBe(refusalText(day(date), february) !== undefined);
});

test('marks need the texts of the holidays, and follow the weekend of the country', () => {
  const settings = { ...february, ...rules, parsedHolidayDates: undefined, weekEndList: '5,6' };
  const classOf = (date: number) => pickerDays(day(1), settings)[date + 6]?.classes;
  expect([13, 14, 18].map(classOf)).toEqual([[weekend], [weekend], ['x-date-active']]);
});

test('a pattern disables days', () => {
  const settings = { ...rules, disabledDates: /^1./g };
  expect([9, 10, 11, 19, 20].map((date) => refusalText(day(date), settings) === undefined)).toEqual(
    [true, false, false, false, true],
  );
});
